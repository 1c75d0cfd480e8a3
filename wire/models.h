#pragma once

#include <optional>

#include "engine/record/record.h"

// What stands in requests and answers. The short keys are those on the wire.
namespace Wire {
struct Nothing {};  // the code says it all
}  // namespace Wire

namespace CorvelSaveLoad {

// By what the server knows a player.
enum class AuthProvider {
  FACEBOOK,
  APPLE,
  GOOGLE,
  WINDOWS_DEVICE = 10,
  MAC_DEVICE,
  LINUX_DEVICE,
  ANDROID_DEVICE = 20,
  IOS_DEVICE = 30,
  WEB = 40,
};

enum class SnapshotType { AUTO, MANUAL };

struct LogicCode {
  enum : int {
    SUCCESS,
    FAIL,
    SERVER_ERROR,
    FEATURE_NOT_IMPLEMENTED,
    PLAYER_NOT_FOUND,
    INVALID_INPUT_DATA,
    NOT_ENOUGH_RESOURCES,
    RESERVE_2,
    RESERVE_3,
    RESERVE_4,
    INVALID_API_VERSION,
    INVALID_GAME_VERSION,
    WRONG_DATA_HASH = 20,
    DATA_EMPTY,
    SNAPSHOT_NOT_FOUND = 30,
  };
};

struct SaveMetadata {
  int SnapshotType = 0;
  std::string Description, GameVersion, DeviceModel, DeviceName, DeviceId;
  std::int64_t CreatedTime = 0;
  std::string Hash;
};
RECORD(SaveMetadata, NAMED(SnapshotType, 0), NAMED(Description, 1), NAMED(GameVersion, 2), NAMED(DeviceModel, 3),
       NAMED(DeviceName, 4), NAMED(DeviceId, 5), NAMED(CreatedTime, 6), NAMED(Hash, 7))

struct SaveLoadInbound {
  int Code = 0;
  std::int64_t PlayerId = 0;
  std::string Data;  // packed
};
RECORD(SaveLoadInbound, NAMED(Code, code), NAMED(PlayerId, 1), NAMED(Data, 2))

}  // namespace CorvelSaveLoad

namespace CorvelRankingDefendMode {

struct LogicCode {
  enum : int { SUCCESS = 200, FAIL_CLIENT = 4000, INVALID_INPUT_DATA = 5, DATA_NOT_FOUND = 404 };
};

struct HeroUseDefend {
  int HeroId = 0, HeroLevel = 0;
};
RECORD(HeroUseDefend, NAMED(HeroId, 0), NAMED(HeroLevel, 1))

struct RankingDefense {
  int Avatar = 0, AvatarFrame = 0;
  std::string Country, Name;
  std::vector<HeroUseDefend> ListOfHeroes;
  int DefensivePoint = 0, WaveCleared = 0;
  int Rank = 0;
};
RECORD(RankingDefense, NAMED(Avatar, 0), NAMED(AvatarFrame, 1), NAMED(Country, 2), NAMED(Name, 3),
       NAMED(ListOfHeroes, 4), NAMED(DefensivePoint, 5), NAMED(WaveCleared, 6), NAMED(Rank, 20))

struct RankingDefenseInbound {
  RankingDefense RankingData;
  std::string Version;
};
RECORD(RankingDefenseInbound, NAMED(RankingData, 0), NAMED(Version, 1))

struct RankingDefenseOutbound {
  std::vector<RankingDefense> ListRankingData;
  std::optional<RankingDefense> RankingData;  // the player's
};
RECORD(RankingDefenseOutbound, NAMED(ListRankingData, 0), NAMED(RankingData, 1))

}  // namespace CorvelRankingDefendMode

namespace CorvelTournamentMode {

using CorvelRankingDefendMode::HeroUseDefend;
using CorvelRankingDefendMode::LogicCode;

struct RankingTournament {
  int Avatar = 0, AvatarFrame = 0;
  std::string Country, Name;
  std::vector<HeroUseDefend> ListOfHeroes;
  int WaveCleared = 0;
  std::int64_t Season = 0;
  int CreepCleared = 0;  // the score
  int RankSeason = 0, RankTopPlayer = 0;
  bool IsShowMore = false;
};
RECORD(RankingTournament, NAMED(Avatar, 0), NAMED(AvatarFrame, 1), NAMED(Country, 2), NAMED(Name, 3),
       NAMED(ListOfHeroes, 4), NAMED(WaveCleared, 6), NAMED(Season, 7), NAMED(CreepCleared, 8), NAMED(RankSeason, 50),
       NAMED(RankTopPlayer, 30), IsShowMore)

struct RankingInbound {
  RankingTournament Ranking;
  std::string Version;
};
RECORD(RankingInbound, NAMED(Ranking, 0), NAMED(Version, 1))

struct RankingOutbound {
  std::vector<RankingTournament> ListRankingSeasonData;
  std::optional<RankingTournament> MyRankingSeasonData;
  std::vector<RankingTournament> ListRankingTopPlayerData;
  std::optional<RankingTournament> MyRankingTopPlayerData;
  std::int64_t season = 0;
};
RECORD(RankingOutbound, NAMED(ListRankingSeasonData, 0), NAMED(MyRankingSeasonData, 1),
       NAMED(ListRankingTopPlayerData, 2), NAMED(MyRankingTopPlayerData, 3), NAMED(season, 4))

// The rules of a season.
struct TournamentInfoOutbound {
  int StatNerfId = 0, StatBuffId = 0;
  int StatBanId = 0;  // a spell
  std::vector<int> HeroBuffIds;
  int HeroNerfId = 0;
  std::int64_t Season = 0;
  int MapId = 0, TowerBanId = 0, HeroShop = 0;
};
RECORD(TournamentInfoOutbound, NAMED(StatNerfId, 0), NAMED(StatBuffId, 1), NAMED(StatBanId, 2), NAMED(HeroBuffIds, 3),
       NAMED(HeroNerfId, 4), NAMED(Season, 5), NAMED(MapId, 6), NAMED(TowerBanId, 7), NAMED(HeroShop, 8))

// Of the last season.
struct SeasonRewardState {
  int rewardStatus = 0;  // 1: it can be claimed
  int rankingOrder = 0;
  std::int64_t previousSeason = 0, previousElo = 0;
};
RECORD(SeasonRewardState, NAMED(rewardStatus, 0), NAMED(rankingOrder, 1), NAMED(previousSeason, 2),
       NAMED(previousElo, 3))

}  // namespace CorvelTournamentMode

namespace CorvelGiftCode {

struct LogicCode {
  enum : int {
    SUCCESS,
    FAIL,
    SERVER_ERROR,
    FEATURE_NOT_IMPLEMENTED,
    PLAYER_NOT_FOUND,
    INVALID_INPUT_DATA,
    NOT_ENOUGH_RESOURCES,
    INVALID_API_VERSION = 20,
    INVALID_API_SECRET,
    INVALID_INBOUND_HASH,
    PERMISSION_NOT_GRANTED = 30,
    GAME_NOT_FOUND = 40,
    GAME_NAME_INVALID,
    GROUP_NAME_INVALID,
    GIFT_CODE_NOT_FOUND = 50,
    GIFT_CODE_IS_ALREADY_USED,
    GIFT_CODE_IS_EXPIRED,
    ALREADY_CLAIMED_OTHER_FROM_SAME_GROUP,
    AUTH_TOKEN_INVALID = 60,
    SORT_TAG_INVALID = 70,
    PAGE_INVALID,
    SEARCH_QUERY_INVALID,
    SEARCH_TYPE_INVALID,
    GIFT_CODE_LENGTH_INVALID = 80,
    GIFT_CODE_NUMBER_CREATE_INVALID,
    GIFT_CODE_GEN_TYPE_INVALID,
    GIFT_CODE_NUMBER_USAGE_INVALID,
    GIFT_CODE_PREFIX_INVALID,
    GIFT_CODE_INVALID,
  };
};

struct GiftCodeInbound {
  int Code = 0;
  std::string Data;
};
RECORD(GiftCodeInbound, NAMED(Code, code), NAMED(Data, data))

}  // namespace CorvelGiftCode

namespace CorvelUtils {

using CorvelSaveLoad::LogicCode;
using TableTexts = Engine::Dict<std::string, std::string>;  // by the tables' names

struct LocationInbound {
  int Code = LogicCode::FAIL;
  std::string SenderAddress;
  int ContinentCode = 0;
  std::string ContinentName;
  int CountryCode = 0;
  std::string CountryName;
  int CityCode = 0;
  std::string CityName;
  std::int64_t CurrentTimeInMillisecond = 0;
};
RECORD(LocationInbound, NAMED(Code, code), NAMED(SenderAddress, 0), NAMED(ContinentCode, 1), NAMED(ContinentName, 2),
       NAMED(CountryCode, 3), NAMED(CountryName, 4), NAMED(CityCode, 5), NAMED(CityName, 6),
       NAMED(CurrentTimeInMillisecond, 7))

// Times are milliseconds on the wire.
struct EventTime {
  std::int64_t StartTime = 0, EndTime = 0, Season = 0;
  int EventType = 0, DataId = 0;
  bool IsOpened = false;
};
RECORD(EventTime, NAMED(StartTime, 0), NAMED(EndTime, 1), NAMED(Season, 2), NAMED(EventType, 3), NAMED(DataId, 4),
       NAMED(IsOpened, end))
struct EventTimeOutbound {
  std::optional<std::vector<EventTime>> EventTimes;
};
RECORD(EventTimeOutbound, NAMED(EventTimes, 0))

// The game keeps the open ones with their times in seconds.
struct EventCondition {
  std::int64_t StartTime = 0, EndTime = 0, Season = 0;
  int EventType = 0;
};
RECORD(EventCondition, NAMED(StartTime, startTime), NAMED(EndTime, endTime), NAMED(Season, season),
       NAMED(EventType, type))
struct EventConditionOutbound {
  std::vector<EventCondition> EventConditions;
};
RECORD(EventConditionOutbound, NAMED(EventConditions, 0))

struct PlayerBanOutbound {
  bool BanStatus = false;
  std::string BanNotice;
};
RECORD(PlayerBanOutbound, NAMED(BanStatus, 0), NAMED(BanNotice, 1))

}  // namespace CorvelUtils

namespace CorvelLog {

struct LogicCode {
  enum : int {
    SUCCESS,
    FAIL,
    SERVER_ERROR,
    FEATURE_NOT_IMPLEMENTED,
    PLAYER_NOT_FOUND,
    INVALID_INPUT_DATA,
    NOT_ENOUGH_RESOURCES,
    RESERVE_2,
    RESERVE_3,
    RESERVE_4,
    INVALID_API_VERSION,
    WRONG_INBOUND_HASH,
  };
};

struct Transaction {
  int AuthProvider = 0;
  std::string AuthToken, TransactionId, ProductMetadata, ProductDefinition, Receipt, GameVersion, DeviceModel,
      DeviceName, DeviceId;
};
RECORD(Transaction, NAMED(AuthProvider, 0), NAMED(AuthToken, 1), NAMED(TransactionId, 2), NAMED(ProductMetadata, 3),
       NAMED(ProductDefinition, 4), NAMED(Receipt, 5), NAMED(GameVersion, 6), NAMED(DeviceModel, 7),
       NAMED(DeviceName, 8), NAMED(DeviceId, 9))

}  // namespace CorvelLog
