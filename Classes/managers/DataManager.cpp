/*
 * Builds one instance of each model listed in Models.def and hands them out through getters
 * generated from the same list. The array m_models owns the models, while the typed members are
 * plain pointers to the same objects. A getter prepares its model before it returns it.
 */
#include "managers/DataManager.h"

#include <algorithm>

#include "AllModels.h"
#include "core/Log.h"
#include "core/Shared.h"
#include "model/AnswerTime.h"

namespace {

eng::StaticRef<DataManager> instance;

// A null pointer is passed through, so a getter used while the models are being built can return
// null.
template <class T>
T* ready(T* model) {
    // While the registry is being built, the later models are still missing.
    if (model) model->prepare();
    return model;
}

}  // namespace

DataManager* DataManager::sharedDataManager() {
    return eng::obtain(instance, &DataManager::init);
}

void DataManager::purgeSharedDataManager() {
    instance = nullptr;
}

DataManager::~DataManager() {
    m_models = nullptr;
    eng::log("deallocing DataManager %p", static_cast<void*>(this));
}

void DataManager::init() {
    m_models = eng::Ref<eng::Array>::adopt(new eng::Array);
    struct Entry {
        int place;
        void (*make)(DataManager& self);
    } entries[] = {
#define MODEL(getter, Class, place)                      \
    {place, [](DataManager& self) {                      \
         auto model = eng::Ref<Class>::adopt(new Class); \
         self.m_##Class = model;                         \
         self.m_models->add(model);                      \
     }},
#include "managers/Models.def"
#undef MODEL
    };
    // The place decides the order of construction, and with it the order in which resetData visits
    // the models. Equal places have no fixed order under std::sort.
    std::sort(std::begin(entries), std::end(entries), [](auto& a, auto& b) { return a.place < b.place; });
    for (auto& entry : entries) entry.make(*this);
}

#define MODEL(getter, Class, place)      \
    Class* DataManager::getter() const { \
        return ready(m_##Class);         \
    }
#include "managers/Models.def"
#undef MODEL

void DataManager::resetData() {
    AnswerTime::forgetAll();
    // Whoever hears of a reset may purge this registry.
    eng::Ref<eng::Array> all = m_models;
    for (Model* model : all->each<Model>())
        if (model->getInited()) model->reset();
}
