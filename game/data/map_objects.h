#pragma once

#include "game/data/rows.h"
#include "game/data/unit_types.h"

// The tables of what stands on maps and takes part: only their first row counts.
namespace Drevan {

struct Ship6045Data {
  struct DataCanon {
    int damage = 0;
    float timeCooldown = 0;
    DamageType damageType = DamageType::Physical;
  };
  std::vector<DataCanon> data;
  const DataCanon& GetDataCanon() const { return RowAt(data, 0); }
};
RECORD(Ship6045Data::DataCanon, damage, timeCooldown, damageType)
RECORD(Ship6045Data, data)

struct Crocodile6047Data {
  struct DataCrocodile {
    int numberTarget = 0;
    float timeCooldown = 0;
    std::vector<int> listUnitIgnor;
  };
  std::vector<DataCrocodile> data;
  const DataCrocodile& GetDataCorcodile() const { return RowAt(data, 0); }
};
RECORD(Crocodile6047Data::DataCrocodile, numberTarget, timeCooldown, listUnitIgnor)
RECORD(Crocodile6047Data, data)

struct DataTreasureSoldier {
  int goldReceive = 0;
  float timeCooldown = 0;
};
RECORD(DataTreasureSoldier, goldReceive, timeCooldown)

struct TreasureSoldier6049Data {
  std::vector<DataTreasureSoldier> data;
  const DataTreasureSoldier& GetDataTreasureSoldier() const { return RowAt(data, 0); }
};
RECORD(TreasureSoldier6049Data, data)

struct GoldJar6100Data {
  std::vector<DataTreasureSoldier> data;
  const DataTreasureSoldier& GetDataGoldJar() const { return RowAt(data, 0); }
};
RECORD(GoldJar6100Data, data)

struct Cavalry6050Data {
  struct DataCavalry {
    float damage = 0;
    DamageType damageType = DamageType::Physical;
    float timeCooldown = 0, timeStun = 0, moveSpeed = 0;
  };
  std::vector<DataCavalry> data;
  const DataCavalry& GetDataCavalry() const { return RowAt(data, 0); }
};
RECORD(Cavalry6050Data::DataCavalry, damage, damageType, timeCooldown, timeStun, moveSpeed)
RECORD(Cavalry6050Data, data)

struct PoisonDump6051Data {
  struct DataPoisonDump {
    float damage = 0, interval = 0;
    DamageType damageType = DamageType::Physical;
    float duration = 0;
    std::vector<EffectOnType> effectOnType;
  };
  std::vector<DataPoisonDump> data;
  const DataPoisonDump& GetDataPoisonDump() const { return RowAt(data, 0); }
};
RECORD(PoisonDump6051Data::DataPoisonDump, damage, interval, damageType, duration, effectOnType)
RECORD(PoisonDump6051Data, data)

struct Snake6101Data {
  struct DataSnake {
    int numberTarget = 0;
    float timeCooldown = 0;
    std::vector<int> listUnitIgnor;
  };
  std::vector<DataSnake> data;
  const DataSnake& GetDataSnake() const { return RowAt(data, 0); }
};
RECORD(Snake6101Data::DataSnake, numberTarget, timeCooldown, listUnitIgnor)
RECORD(Snake6101Data, data)

struct Spider6107Data {
  struct DataSpider {
    float timeDelay = 0, timeCooldown = 0;
  };
  std::vector<DataSpider> data;
  const DataSpider& GetDataSpider() const { return RowAt(data, 0); }
};
RECORD(Spider6107Data::DataSpider, timeDelay, timeCooldown)
RECORD(Spider6107Data, data)

// Traps that snap again and again.
struct TrapData {
  struct DataTrap {
    float damage = 0;
    DamageType damageType = DamageType::Physical;
    float cooldown = 0, timeEffect = 0;
  };
  std::vector<DataTrap> data;
  const DataTrap& GetDataTrap() const { return RowAt(data, 0); }
};
RECORD(TrapData::DataTrap, damage, damageType, cooldown, timeEffect)
RECORD(TrapData, data)
struct Trap6108Data : TrapData {};
ROW_OF(Trap6108Data, TrapData)

struct TrapTriggerOnceData {
  struct DataTrap {
    float damage = 0;
    DamageType damageType = DamageType::Physical;
    float timeEffect = 0;
  };
  std::vector<DataTrap> data;
  const DataTrap& GetDataTrap() const { return RowAt(data, 0); }
};
RECORD(TrapTriggerOnceData::DataTrap, damage, damageType, timeEffect)
RECORD(TrapTriggerOnceData, data)
struct Trap6102Data : TrapTriggerOnceData {};
ROW_OF(Trap6102Data, TrapTriggerOnceData)

struct ConditionOpenGate {
  int worldId = 0, mapId = 0, modeId = 0;
  int waveTrigger = 0;  // the gate opens when that wave begins
};
RECORD(ConditionOpenGate, worldId, mapId, modeId, waveTrigger)

struct HiddenGateData {
  std::vector<ConditionOpenGate> conditionOpenGates;
  const ConditionOpenGate* GetConditonTrigger(int campaignId) const;  // none: it stays shut there
};
RECORD(HiddenGateData, conditionOpenGates)
struct HiddenGate6099Data : HiddenGateData {};
ROW_OF(HiddenGate6099Data, HiddenGateData)
struct HiddenGate6103Data : HiddenGateData {};
ROW_OF(HiddenGate6103Data, HiddenGateData)
struct HiddenGate6104Data : HiddenGateData {};
ROW_OF(HiddenGate6104Data, HiddenGateData)
struct HiddenGate6105Data : HiddenGateData {};
ROW_OF(HiddenGate6105Data, HiddenGateData)
struct HiddenGate6106Data : HiddenGateData {};
ROW_OF(HiddenGate6106Data, HiddenGateData)

}  // namespace Drevan
