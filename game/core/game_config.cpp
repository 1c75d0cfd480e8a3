#include "game/core/game_config.h"

#include "engine/services/platform.h"

namespace Drevan {

static std::string Setting(std::string_view name) { return Engine::Platform::Current().settings.Text(name); }

std::string GameConfig::LinkGoogleStore() { return Setting("links.store"); }
std::string GameConfig::LinkSupport() { return Setting("links.support"); }
std::string GameConfig::LinkCommunity() { return Setting("links.community"); }
std::string GameConfig::LinkMoreGames() { return Setting("links.more_games"); }
std::string GameConfig::FacebookFanpage() { return Setting("links.fanpage"); }
std::string GameConfig::DiscordLink() { return Setting("links.chat"); }
std::string GameConfig::CODE() { return Setting("cheat.code"); }

}  // namespace Drevan
