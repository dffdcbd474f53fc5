/*
 * Checks how templates are read and built, and that mistakes in them are caught. Some tests create
 * small templates on a Stage and look at the exception or at what is left in the scene. Others
 * work on the project's own files: one compares the style sheet with the source code, one runs the
 * catalog script on a made-up project.
 */
#include <cstdlib>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <regex>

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
    // The name is part of the expected message, which has to lead the reader to the right element.
    Stage stage("<Object><Plate name=\"card\" " + attribute + "/></Object>");
    EXPECT_THAT([&] { stage.Create(); },
                ThrowsMessage<std::runtime_error>(
                    testing::AllOf(HasSubstr("Test.xml: <Plate name=\"card\">"), HasSubstr(culprit))));
  }
}

// A style may serve several kinds of elements, so an element can't refuse the attributes that it doesn't
// read.
TEST(TemplatesTest, EveryAttributeOfAStyleIsNamedByCodeThatReadsAttributes) {
  std::string readers;
  for (const auto& file : std::filesystem::recursive_directory_iterator(ProjectFolder() + "/src")) {
    if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
    // Only files that mention Attributes& count, so the same quoted word elsewhere doesn't hide an
    // unread attribute.
    if (const std::string code = *ReadFile(file); code.contains("Attributes&")) readers += code;
  }
  const std::string styles = *ReadFile(ProjectFolder() + "/content/styles.xml");
  const std::regex attribute(R"((\w+)=")");
  // The 1 picks the captured name without its =" and the set drops repeats.
  const std::set<std::string> names(std::sregex_token_iterator(styles.begin(), styles.end(), attribute, 1),
                                    {});
  // Without this, a pattern that matches nothing would leave the loop empty and the test green.
  ASSERT_TRUE(names.contains("face"));
  for (const std::string& name : names) {
    EXPECT_TRUE(readers.contains('"' + name + '"')) << "styles.xml: unknown attribute " << name;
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
  // Adding the component directly must leave nothing behind either, although the object itself was
  // there before.
  EXPECT_THROW(root.Add<Failing>(), std::runtime_error);
  EXPECT_FALSE(root.Find<Failing>());
}

TEST(TemplatesTest, TwoTemplatesOfOneNameFailTheBuild) {
  const TemporaryFolder project;
  for (const char* file : {"src/A/Twin.xml", "src/B/Twin.xml", "content/styles.xml"}) {
    std::filesystem::create_directories((project.path / file).parent_path());
    // The stream is a temporary, closed at the end of the statement, so the file is complete
    // before cmake reads it.
    std::ofstream(project.path / file) << "<Object/>";
  }
  const std::string folder = project.path.string();
  // Errors go to a file in the temporary folder, from which the test reads them back.
  const std::string command = "cmake -Dproject='" + folder + "' -Dassets='" + folder + "/assets' -P '" +
                              ProjectFolder() + "/tools/catalog/catalog.cmake' 2>'" + folder + "/errors'";
  EXPECT_NE(std::system(command.c_str()), 0);
  EXPECT_THAT(*ReadFile(project.path / "errors"),
              testing::AllOf(HasSubstr("A/Twin.xml"), HasSubstr("B/Twin.xml")));
}

}  // namespace
}  // namespace Engine
