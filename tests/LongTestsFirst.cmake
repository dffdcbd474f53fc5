# Read by ctest once it has listed the tests. It starts those with the highest COST first, so that no core waits for a
# long one at the end. For all others it goes by the times of its last run, which a fresh clone doesn't have.
foreach(test IN LISTS FeaturesTests_TESTS AppTests_TESTS)
  if(test MATCHES "LongLife|Hostile|LooksTest|FortyDays|FaultyStep|Simulation|IsKilled|EveryLanguage|EveryShipped")
    set_tests_properties(${test} PROPERTIES COST 100)
  endif()
endforeach()
