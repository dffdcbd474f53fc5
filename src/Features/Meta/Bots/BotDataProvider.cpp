/*
 * Loads lists of nicknames from JSON text assets. Both public methods only choose the address and
 * the record type, and log a failure; Load does the work for either.
 */
#include "Features/Meta/Bots/BotDataProvider.h"

#include "Engine/Core/EnumName.h"
#include "Features/Common/Logging/Logger.h"
#include "Modules/Assets/AssetsLoader.h"

namespace Tilvane {

using Engine::Task;

namespace {

struct LeagueNicknames {
  Config::LeagueId leagueId{};
  std::vector<std::string> nicknames;
  RECORD_FIELDS(leagueId, nicknames)
};

struct RaceNicknames {
  std::vector<std::string> nicknames;
  RECORD_FIELDS(nicknames)
};

}  // namespace

// Asset must be readable by FromJson and have a nicknames field. A failed load and unreadable text
// both give nullopt, while a list that was read but is empty still counts as a result.
template <class Asset>
Task<IBotDataProvider::Nicknames> BotDataProvider::Load(std::string address) {
  const auto loaded = co_await _assets.LoadAssetAsync<Engine::TextAsset>(
      Velmora::AddressAssetReference(std::move(address)), _memory.MemoryContext());
  Asset asset;
  if (!loaded || !Velmora::FromJson(loaded.Asset().text, asset)) co_return std::nullopt;
  co_return std::move(asset.nicknames);
}

Task<IBotDataProvider::Nicknames> BotDataProvider::GetBotListForLeague(Config::LeagueId nextLeagueId) {
  const std::string league = Engine::NameOf(nextLeagueId);
  // The address is the enumerator's name plus the suffix, so renaming a league in code means
  // renaming its asset.
  Nicknames names = co_await Load<LeagueNicknames>(league + "_Nicknames");
  if (!names) {
    Logger().Error("BotDataProvider : GetBotListForLeague for league {0} returned null", league);
  }
  co_return names;
}

Task<IBotDataProvider::Nicknames> BotDataProvider::GetBotListForRace() {
  Nicknames names = co_await Load<RaceNicknames>("RaceNicknames");
  if (!names) Logger().Error("BotDataProvider : GetBotListRace returned null");
  co_return names;
}

}  // namespace Tilvane
