#include "Features/Puzzle/CipherWords/LanguageAlphabets.h"

#include <algorithm>
#include <array>

#include "Engine/Text/Letters.h"

namespace Tilvane {

namespace {

// Chinese has no letters of its own; these are those of pinyin.
constexpr std::array<LanguageAlphabet, 15> alphabets{{
    {"EN", U"aeiouy", U"bcdfghjklmnpqrstvwxz"},
    {"FR", U"aàâæeéèêëiîïoôœuùûüyÿ", U"bcçdfghjklmnpqrstvwxz"},
    {"DE", U"aäeioöuüy", U"bcdfghjklmnpqrsßtvwxz"},
    {"PT", U"aáâãàeéêiíoóôõuúü", U"bcçdfghjklmnpqrstvwxyz"},
    {"RU", U"аеёиоуыэюя", U"бвгджзйклмнпрстфхцчшщ"},
    {"ES", U"aáeéiíoóuúü", U"bcdfghjklmnñpqrstvwxyz"},
    {"IT", U"aàeèéiìíoòóuùú", U"bcdfghjklmnpqrstvwxyz"},
    {"UK", U"аеєиіїоуюя", U"бвгґджзйклмнпрстфхцчшщ"},
    {"NL", U"aáäeéèëiíïoóöuúüy", U"bcdfghjklmnpqrstvwxz"},
    {"PL", U"aąeęioóuy", U"bcćdfghjklłmnńpqrsśtvwxzźż"},
    {"TR", U"aâeıiîoöuûü", U"bcçdfgğhjklmnprsştvyz"},
    {"ID", U"aeiou", U"bcdfghjklmnpqrstvwxyz"},
    {"KO", U"ㅏㅐㅑㅒㅓㅔㅕㅖㅗㅘㅙㅚㅛㅜㅝㅞㅟㅠㅡㅢㅣ", U"ㄱㄲㄴㄷㄸㄹㅁㅂㅃㅅㅆㅇㅈㅉㅊㅋㅌㅍㅎ"},
    {"JA", U"あいうえおアイウエオ",
     U"かがきぎくぐけげこごさざしじすずせぜそぞただちぢつづてでとどなにぬねのはばぱひびぴふぶぷへべぺほぼぽま"
     U"みむめも"
     U"やゆよらりるれろわをんカガキギクグケゲコゴサザシジスズセゼソゾタダチヂツヅテデトドナニヌネノハバパヒビ"
     U"ピフブプ"
     U"ヘベペホボポマミムメモヤユヨラリルレロワヲン"},
    {"ZH", U"aeiouü", U"bcdfghjklmnpqrstwxyz"},
}};

}  // namespace

bool LanguageAlphabet::IsVowel(char32_t letter) const { return vowels.contains(Engine::ToLower(letter)); }

bool LanguageAlphabet::IsConsonant(char32_t letter) const {
  return consonants.contains(Engine::ToLower(letter));
}

const LanguageAlphabet& GetAlphabet(std::string_view locale) {
  static constexpr LanguageAlphabet none;
  const auto found = std::ranges::find(alphabets, locale, &LanguageAlphabet::locale);
  return found == alphabets.end() ? none : *found;
}

}  // namespace Tilvane
