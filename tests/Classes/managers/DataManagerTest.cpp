/*
 * Checks the life of the models that DataManager hands out: made ready on request, reset in place,
 * and released when the manager is purged. Models.def is included with different meanings of
 * MODEL, so a model added to that list is covered without touching the tests.
 */
#include "managers/DataManager.h"

#include <gtest/gtest.h>

#include <map>
#include <string>

#include "common/TestTables.h"
#include "model/mail/MailModel.h"
#include "model/settings/SettingModel.h"
#include "model/user/UserModel.h"

namespace {

class DataManagerTest : public testing::Test {
protected:
    ~DataManagerTest() override { DataManager::purgeSharedDataManager(); }
    TestTables m_tables;
    eng::ReleasePool m_pool;
};

}  // namespace

TEST_F(DataManagerTest, GivesReadyModels) {
    auto data = DataManager::sharedDataManager();
    EXPECT_EQ(DataManager::sharedDataManager(), data);
    auto user = data->getUserModel();
    ASSERT_TRUE(user);
    EXPECT_TRUE(user->getInited());
    auto info = user->getUserInfo();
    EXPECT_EQ(data->getUserModel()->getUserInfo(), info) << "initialised once";
#define MODEL(getter, Class, place) EXPECT_TRUE(data->getter()) << #getter;
#include "managers/Models.def"
#undef MODEL
}

TEST_F(DataManagerTest, ResetsAndPurges) {
    auto data = DataManager::sharedDataManager();
    // Resetting has to work before a model has been asked for, too.
    data->resetData();
    eng::Ref<MailModel> mail = data->getMailModel();
    mail->isSynced = true;
    data->resetData();
    EXPECT_FALSE(mail->isSynced);
    EXPECT_TRUE(mail->getInited());

    DataManager::purgeSharedDataManager();
    EXPECT_EQ(mail->retainCount(), 1u) << "nobody else owns it";
    // The reference keeps the old model's memory in use, so a new mailbox cannot get the same
    // address by chance.
    EXPECT_NE(mailbox(), mail.get());
}

TEST_F(DataManagerTest, NoTimerKeepsAModelAfterALogout) {
    std::map<std::string, eng::WeakRef<Model>> watched;
    {
        eng::ReleasePool pool;
        // Most of the classes are only declared here; Model is the first base of each.
#define MODEL(getter, Class, place) watched[#Class] = reinterpret_cast<Model*>(models()->getter());
#include "managers/Models.def"
#undef MODEL
        // The pool still holds temporary references here. They go at the closing brace, and what
        // is left after that is an owner such as a timer.
        DataManager::purgeSharedDataManager();
    }
    for (auto& [name, model] : watched) EXPECT_FALSE(model) << name;
}

TEST_F(DataManagerTest, AModelThatIsLoadingIsNotStartedAgain) {
    struct SelfSeeking : Model {
        int starts = 0;
        bool init() override {
            // Asks for itself while it is loading. The limit of 5 turns a missing guard in
            // prepare() into a wrong count instead of an endless recursion.
            if (++starts < 5) prepare();
            return Model::init();
        }
    };
    auto model = eng::make<SelfSeeking>();
    model->prepare();
    model->prepare();
    EXPECT_EQ(model->starts, 1);
}
