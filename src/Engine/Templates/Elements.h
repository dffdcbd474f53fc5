#pragma once

#include "Engine/Templates/Attributes.h"
#include "Engine/Widgets/Plate.h"

namespace Engine {

class SceneObject;
class Templates;

// Object, Plate, Image, Text, Count, Button, Toggle, Switch, Slider, ProgressBar, Ring, Scroll, Row, Column,
// Grid, Particles, CircleMask.
void AddBuiltInElements(Templates& templates);

// What every element may say: place, size, group, touches.
void ApplyCommonAttributes(SceneObject& object, const Attributes& attributes);

// The look that the attributes describe, over what is there.
Plate::Look LookFrom(const Attributes& attributes, Plate::Look look = {});

}  // namespace Engine
