#pragma once

#include "engine/record/record_json.h"
#include "server/office.h"

namespace Server {

// Hands over the request's text; what doesn't fit there is the sender's fault.
template <class Take>
void ReadText(const Call& call, Take take) {
  try {
    take(Engine::Json::Parse(call.body, "request"));
  } catch (const Engine::FileError&) {
    throw Refusal{Refusal::Unreadable, "it isn't what belongs there"};
  }
}

template <class Model>
Model ReadModel(const Call& call) {
  Model model;
  ReadText(call, [&](const Engine::Json& json) { Engine::ReadJson(model, json, Engine::ReadMode::Foreign); });
  return model;
}

}  // namespace Server
