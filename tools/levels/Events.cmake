# An event's levels return with its theme, so there is a library for each theme and language.
set(themes_file ${content}/events.txt)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${themes_file})
file(STRINGS ${themes_file} themes REGEX "^[A-Z]")
foreach(language ${languages})
  list(TRANSFORM themes REPLACE ".+" "${assets}/levels/events/${language}/\\0.json.gz" OUTPUT_VARIABLE outputs)
  file(GLOB sources CONFIGURE_DEPENDS ${content}/words/${language}/*.txt)
  add_custom_command(
      OUTPUT ${outputs}
      COMMAND deal events ${content}/words/${language} ${assets}/levels ${themes_file}
      DEPENDS deal ${sources} ${themes_file}
      COMMENT "Dealing event levels: ${language}"
      VERBATIM)
  list(APPEND libraries ${outputs})
endforeach()
write_container(EventsLevelsContainer events/% LANGUAGES ${languages} THEMES ${themes})
