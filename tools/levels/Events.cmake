# An event's levels return with its theme, so there is a library for each theme and language.
set(themes_file ${content}/events.txt)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${themes_file})
file(STRINGS ${themes_file} themes REGEX "^[A-Z]")
set(entries "")
foreach(language ${languages})
  string(TOUPPER ${language} locale)
  set(outputs "")
  foreach(theme ${themes})
    set(address levels/events/${language}/${theme})
    list(APPEND outputs ${assets}/${address}.json.gz)
    list(APPEND entries "{\"LocaleId\":\"${locale}\",\"Theme\":\"${theme}\",\"LevelDataRef\":\"${address}\",\"LevelMapRef\":\"${address}-map\"}")
  endforeach()
  file(GLOB sources CONFIGURE_DEPENDS ${content}/words/${language}/*.txt)
  add_custom_command(
      OUTPUT ${outputs}
      COMMAND deal events ${content}/words/${language} ${assets}/levels ${themes_file}
      DEPENDS deal ${sources} ${themes_file}
      COMMENT "Dealing event levels: ${language}"
      VERBATIM)
  list(APPEND libraries ${outputs})
endforeach()
list(JOIN entries "," entries)
file(CONFIGURE OUTPUT ${assets}/data/EventsLevelsContainer.json CONTENT "{\"LocalLevels\":[${entries}]}" @ONLY)
