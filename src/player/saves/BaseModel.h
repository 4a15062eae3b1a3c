// A saved model: the one object that owns one record of the player's state. It is made and read
// when it is first asked for.
//
//   struct CoinModelData : BaseModelData {
//       int coins = 0;                                    as a new player has them
//       std::vector<int> spent;
//       FIELDS(CoinModelData, coins, spent)               the order is the stored one: only append
//   };
//   class CoinModel : public BaseModel<CoinModel, CoinModelData> {
//   public:
//       int GetCoins() const { return Data.coins; }
//       void SetCoins(int count) { Change(Data.coins, count); }      marked if it differs
//       void Spend(int count) { Data.spent.push_back(count); SaveToLocal(); }
//   };
//   CoinModel::Instance().SetCoins(5);
//
// A changed record is written at the end of the frame. The models that make up a player's whole
// save, for the cloud and for export, are listed in src/game/GameListsModels.cpp.
#pragma once

#include <utility>

#include "engine/base/Names.h"
#include "framework/core/Singleton.h"
#include "player/saves/SavedModel.h"

struct BaseModelData {
    FIELDS(BaseModelData)
};

// The part that several models with the same kind of record can share.
template <class Data_>
class RecordModel : public SavedModel {
public:
    Data_ Data;

    const std::string& TypeName() const override { return ShortTypeName<Data_>(); }
    const RecordType& RecordFields() const override { return Data_::Fields(); }
    void* Record() override { return &Data; }

protected:
    // Mends a record that was just read, before it counts: fills a list that must not be empty,
    // raises a number to its least value. Not called for a new player's record.
    virtual void Repair(Data_&) const {}

private:
    std::shared_ptr<void> NewRecord() const override { return std::make_shared<Data_>(); }
    void Mend(void* record) const override { Repair(*static_cast<Data_*>(record)); }
    void Take(void* record) override { Data = std::move(*static_cast<Data_*>(record)); }
};

// With `Base`, a class derived from RecordModel, models share operations as well. Such a model
// names its own entries: override PrefName and MemoryPackPrefName.
template <class Model, class Data_, class Base = RecordModel<Data_>>
class BaseModel : public Base {
public:
    static Model& Instance() {
        if (!instance) {
            instance = new Model;
            Singletons::Remember([] { delete std::exchange(instance, nullptr); });
            // Whoever asks for the model while it is read gets this same object.
            static_cast<BaseModel*>(instance)->Load();
        }
        return *instance;
    }

private:
    static inline Model* instance = nullptr;
};
