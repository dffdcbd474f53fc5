# The levels of the trivia mode, for every language that has a list of questions.

target_sources(levels PRIVATE TriviaLevels.cpp TriviaQuestions.cpp)

file(GLOB trivia_languages CONFIGURE_DEPENDS RELATIVE ${content}/trivia ${content}/trivia/??.txt)
list(TRANSFORM trivia_languages REPLACE "\\.txt$" "")

set(entries "")
foreach(language ${trivia_languages})
  file(GLOB sources CONFIGURE_DEPENDS ${content}/words/${language}/*.txt)
  add_custom_command(
      OUTPUT ${assets}/levels/trivia/${language}.json.gz
      COMMAND deal trivia ${content} ${language} ${assets}/levels
      DEPENDS deal ${sources} ${content}/trivia/${language}.txt ${content}/trivia/subjects.txt
              ${content}/trivia/pictured.txt
      COMMENT "Dealing trivia levels: ${language}"
      VERBATIM)
  list(APPEND libraries ${assets}/levels/trivia/${language}.json.gz)
  string(TOUPPER ${language} locale)
  list(APPEND entries "{\"_localeId\":\"${locale}\",\"_levelDataList\":\"levels/trivia/${language}\"}")
endforeach()
list(JOIN entries "," entries)
file(CONFIGURE OUTPUT ${assets}/data/TriviaLevelContainer.json CONTENT "{\"_levelData\":[${entries}]}" @ONLY)
