# Without a server, the game has only the events, chest quests and races of its own configuration. There a word stands
# for each of these lists, which reach to the end of 2036.

# The themes of events.txt take turns, each for two months.
file(STRINGS ${project}/content/events.txt themes REGEX "^[A-Z]")
set(first_days 01.01 01.03 01.05 01.07 01.09 01.11)
foreach(year RANGE 26 36)
  math(EXPR years_since_leap "${year} % 4")
  if(years_since_leap EQUAL 0)
    set(last_days 29.02 30.04 30.06 31.08 31.10 31.12)
  else()
    set(last_days 28.02 30.04 30.06 31.08 31.10 31.12)
  endif()
  foreach(theme first last IN ZIP_LISTS themes first_days last_days)
    list(APPEND EVENTS "{\"id_title\":\"${year}_${theme}\",\"start_date\":\"${first}.20${year}\",\"end_date\":\"${last}.20${year}\",\"parts\":3}")
    foreach(part RANGE 2)
      list(APPEND EVENT_PICTURES "{\"id\":\"event_${year}_${theme}_${part}\",\"icon\":\"${theme}_${part}\",\"rewardType\":2}")
    endforeach()
  endforeach()
endforeach()

# Names a day, given in seconds since 1970.
function(name_day seconds format result)
  set(ENV{SOURCE_DATE_EPOCH} ${seconds})
  string(TIMESTAMP name "${format}" UTC)
  set(${result} ${name} PARENT_SCOPE)
endfunction()

# Every week from `first` on. The keys are those of its name, its first day and its last, which is `days` later.
function(schedule_weeks result first days name_key first_key last_key)
  foreach(day RANGE ${first} 2114294400 604800)
    math(EXPR last_day "${day} + ${days} * 86400")
    name_day(${day} "%Y-%m-%d" name)
    name_day(${day} "%d.%m.%Y" first)
    name_day(${last_day} "%d.%m.%Y" last)
    list(APPEND weeks "{\"${name_key}\":\"${name}\",\"${first_key}\":\"${first}\",\"${last_key}\":\"${last}\"}")
  endforeach()
  set(${result} ${weeks} PARENT_SCOPE)
endfunction()

schedule_weeks(MONDAYS_TO_THURSDAYS 1767571200 3 id_title start_date end_date)
schedule_weeks(FRIDAYS_TO_SUNDAYS 1767312000 2 idTitle startDate endDate)

# Replaces the words in the configuration's text.
function(write_schedules text_name)
  set(text "${${text_name}}")
  foreach(word EVENTS EVENT_PICTURES MONDAYS_TO_THURSDAYS FRIDAYS_TO_SUNDAYS)
    list(JOIN ${word} "," items)
    string(REPLACE "\"${word}\"" "${items}" text "${text}")
  endforeach()
  set(${text_name} "${text}" PARENT_SCOPE)
endfunction()
