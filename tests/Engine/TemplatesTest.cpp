#include <cstdlib>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Core/Files.h"
#include "Support/ShippedAssets.h"
#include "Support/Stage.h"

namespace Engine {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(TemplatesTest, AMistakeIsReportedWithFileElementAndAttribute) {
  const std::pair<std::string, std::string> mistakes[] = {
      {R"(sise="10 10")", "sise"}, {R"(anchor="botom")", "botom"}, {R"(fill="all")", "all"},
      {R"(fit="yes")", "fit"},     {R"(toggles="two")", "two"},    {R"(picture="art/sun")", "picture"},
      {R"(margin="10")", "margin"}};
  for (const auto& [attribute, culprit] : mistakes) {
    Stage stage("<Object><Plate name=\"card\" " + attribute + "/></Object>");
    EXPECT_THAT([&] { stage.Create(); },
                ThrowsMessage<std::runtime_error>(
                    testing::AllOf(HasSubstr("Test.xml: <Plate name=\"card\">"), HasSubstr(culprit))));
  }
}

class Failing : public Component {
  void Awake() override { throw std::runtime_error("no"); }
};

TEST(TemplatesTest, AViewThatThrowsWhenItWakesIsNotAdded) {
  Stage stage(R"(<Object><Object view="Failing"/></Object>)");
  stage.templates.AddView<Failing>();
  SceneObject& root = stage.scene.Root();
  EXPECT_THROW(stage.Create(), std::runtime_error);
  EXPECT_TRUE(root.Children().empty());
  EXPECT_THROW(root.Add<Failing>(), std::runtime_error);
  EXPECT_FALSE(root.Find<Failing>());
}

TEST(TemplatesTest, TwoTemplatesOfOneNameFailTheBuild) {
  const TemporaryFolder project;
  for (const char* file : {"src/A/Twin.xml", "src/B/Twin.xml", "content/styles.xml"}) {
    std::filesystem::create_directories((project.path / file).parent_path());
    std::ofstream(project.path / file) << "<Object/>";
  }
  const std::string folder = project.path.string();
  const std::string command = "cmake -Dproject='" + folder + "' -Dassets='" + folder + "/assets' -P '" +
                              ProjectFolder() + "/tools/catalog/catalog.cmake' 2>'" + folder + "/errors'";
  EXPECT_NE(std::system(command.c_str()), 0);
  EXPECT_THAT(*ReadFile(project.path / "errors"),
              testing::AllOf(HasSubstr("A/Twin.xml"), HasSubstr("B/Twin.xml")));
}

}  // namespace
}  // namespace Engine
