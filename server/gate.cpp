#include "server/gate.h"

#include "engine/base/log.h"
#include "wire/codec.h"

namespace Server {

using Wire::Route;
namespace Routes = Wire::Routes;

namespace {

std::vector<const Desk*>& Desks() {
  static std::vector<const Desk*> desks;
  return desks;
}

const Desk* Find(bool isPost, std::string_view wanted) {
  for (const Desk* desk : Desks()) {
    std::string_view path = desk->route.path;
    if (desk->route.isPost == isPost && path.substr(0, path.find('?')) == wanted) return desk;
  }
  return nullptr;
}

int CodeFor(const Route& route, Refusal::Why why) {
  using Save = CorvelSaveLoad::LogicCode;
  using Gift = CorvelGiftCode::LogicCode;
  using Log = CorvelLog::LogicCode;
  static const int saving[] = {Save::WRONG_DATA_HASH, Save::INVALID_API_VERSION, Save::INVALID_INPUT_DATA,
                               Save::PLAYER_NOT_FOUND, Save::SERVER_ERROR};
  static const int gifts[] = {Gift::INVALID_INBOUND_HASH, Gift::INVALID_API_VERSION, Gift::GIFT_CODE_INVALID,
                              Gift::GIFT_CODE_NOT_FOUND, Gift::SERVER_ERROR};
  static const int logging[] = {Log::WRONG_INBOUND_HASH, Log::INVALID_API_VERSION, Log::INVALID_INPUT_DATA,
                                Log::PLAYER_NOT_FOUND, Log::SERVER_ERROR};
  static const int others[] = {400, 400, 400, 404, 500};
  const int* codes = &route == &Routes::logTransaction     ? logging
                     : route.reply != Route::Reply::InBody ? others
                     : route.body == Route::Body::Form     ? gifts
                                                           : saving;
  return codes[why];
}

std::string Decode(std::string_view text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); i++) {
    auto digit = [&](std::size_t at) {
      return at < text.size() ? std::string_view("0123456789abcdef").find(char(std::tolower(text[at])))
                              : std::string_view::npos;
    };
    if (text[i] == '%' && digit(i + 1) != std::string_view::npos && digit(i + 2) != std::string_view::npos) {
      plain += char(digit(i + 1) * 16 + digit(i + 2));
      i += 2;
    } else {
      plain += text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

void ReadForm(std::string_view form, Wire::Fields& fields) {
  while (!form.empty()) {
    std::string_view pair = form.substr(0, form.find('&'));
    form.remove_prefix(std::min(pair.size() + 1, form.size()));
    if (std::size_t equals = pair.find('='); equals != pair.npos)
      fields[Decode(pair.substr(0, equals))] = Decode(pair.substr(equals + 1));
  }
}

bool IsSame(std::string_view one, std::string_view other) {  // takes as long wherever they differ
  unsigned char difference = one.size() == other.size() ? 0 : 1;
  for (std::size_t i = 0; i < std::min(one.size(), other.size()); i++)
    difference |= static_cast<unsigned char>(one[i] ^ other[i]);
  return difference == 0;
}

}  // namespace

Desk::Desk(const Route& route, Answer (*answer)(const Call&)) : route(route), answer(answer) {
  Desks().push_back(this);
}

std::size_t Gate::LongestBody(bool isPost, std::string_view path) {
  const Desk* desk = Find(isPost, path);
  return desk && !desk->route.isSigned.empty() ? longestBody : longestUnsigned;
}

Reply Gate::Handle(const Request& request, std::int64_t now) {
  const Desk* desk = Find(request.isPost, request.path);
  if (!desk) {
    Engine::Log::Warning("refused: no such route");
    return {404, ""};
  }
  const Route& route = desk->route;
  Answer answer;
  try {
    answer = Ask(*desk, request, now);
  } catch (const Refusal& refusal) {
    Engine::Log::Warning(std::string("refused: ") + route.path + ": " + refusal.what);
    answer.code = CodeFor(route, refusal.why);
  } catch (const std::exception& error) {
    Engine::Log::Error(std::string("failed: ") + route.path + ": " + error.what());
    answer.code = CodeFor(route, Refusal::Trouble);
  }
  const bool isInBody = route.reply == Route::Reply::InBody || &route == &Routes::logTransaction;
  if (isInBody) return {200, answer.text.empty() ? "{\"code\":" + std::to_string(answer.code) + "}" : answer.text};
  if (answer.text.empty() || route.reply == Route::Reply::Plain) return {answer.code, answer.text};
  return {answer.code, CorvelSaveLoad::StringCompressor::CompressString(answer.text)};
}

Answer Gate::Ask(const Desk& desk, const Request& request, std::int64_t now) {
  const Route& route = desk.route;
  Wire::Fields fields;
  std::string text;
  auto refuse = [](Refusal::Why why, const char* what) { throw Refusal{why, what}; };
  if (request.body.size() > LongestBody(request.isPost, request.path))
    refuse(Refusal::Unreadable, "the body is too long");
  for (auto& [name, value] : request.headers) fields.insert({name, value});
  const Call call{office, fields, text, now, request.sender};
  if (call.Number("api_version") != route.version) refuse(Refusal::Version, "another version of the interface");
  try {
    if (route.body == Route::Body::Form) ReadForm(request.body, fields);
    if (&route == &Routes::save) Wire::ReadMetadata(fields);
    if (route.body == Route::Body::Packed) {
      fields[Wire::body] = request.body;
      text = CorvelSaveLoad::StringCompressor::DecompressString(request.body, longestText);
    } else if (route.body == Route::Body::Names) {
      text = request.body;
    }
  } catch (const std::exception&) {
    refuse(Refusal::Unreadable, "it can't be read");
  }
  if (!route.isSigned.empty()) {
    auto key = office.options.keys.find(route.key);
    std::string_view secret = key == office.options.keys.end() ? std::string_view() : key->second;
    if (!IsSame(Wire::Signature(route, fields, secret), call.Field("hash")))
      refuse(Refusal::Signature, "wrong signature");
  }
  return desk.answer(call);
}

const std::string& Call::Field(std::string_view name) const {
  static const std::string none;
  auto found = fields.find(name);
  return found == fields.end() ? none : found->second;
}

std::int64_t Call::Number(std::string_view name) const { return std::atoll(Field(name).c_str()); }

std::string Call::Login() const {
  const std::string& token = Field("auth_token");
  return token.empty() ? "" : SecurityHelper::HashHelper::HashSHA256("login" + token);
}

std::int64_t Call::Account(Connection& database) const {
  auto rows = database.Ask("SELECT id FROM accounts WHERE login = ?", Login());
  return rows.Next() ? rows.Long(0) : 0;
}

std::int64_t Call::NeedAccount(Connection& database) const {
  if (Field("auth_token").empty() || Field("auth_token").size() > 200) throw Refusal{Refusal::Unreadable, "no login"};
  if (std::int64_t known = Account(database)) return known;
  database.Do("INSERT INTO accounts (login, player, began) VALUES (?, ?, ?)", Login(),
              Wire::PlayerId(Field("auth_token")), now);
  return database.LastId();
}

}  // namespace Server
