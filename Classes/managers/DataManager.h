#pragma once

#include "core/Array.h"

#define MODEL(getter, Class, place) class Class;
#include "managers/Models.def"
#undef MODEL

/// Owns every model of the game. A model is initialised when it is asked for the first time, so that whoever
/// gets one finds it ready: `models()->getUserModel()`.
class DataManager : public eng::Object {
public:
    static DataManager* sharedDataManager();
    /// Drops all that is known of the player; the next use starts with new models.
    static void purgeSharedDataManager();
    ~DataManager() override;

    // The getters stand in Models.def.
#define MODEL(getter, Class, place) virtual Class* getter() const;
#include "managers/Models.def"
#undef MODEL

    /// Lets the models that were in use drop what the server has sent.
    void resetData();

private:
    void init();

    eng::Ref<eng::Array> m_models;
#define MODEL(getter, Class, place) Class* m_##Class = nullptr;
#include "managers/Models.def"
#undef MODEL
};

/// The registry by a short name.
inline DataManager* models() {
    return DataManager::sharedDataManager();
}
