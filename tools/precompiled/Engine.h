#pragma once

// Precompiled for the platform and the modules: the headers that most of their files need.

#include "Engine/Assets/Catalog.h"
#include "Engine/Async/Combine.h"
#include "Engine/Async/Completion.h"
#include "Engine/Async/TaskScope.h"
#include "Engine/Container/Container.h"
#include "Engine/Core/Format.h"
#include "Engine/Core/Random.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Standard.h"
