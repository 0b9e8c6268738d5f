/*
 * Plays whole resource updates against a test server: publish puts a numbered set of files there,
 * update or an opened screen takes the device through it, and content, installed and the log show
 * what was kept. Many tests start with 2 installed and 3 published, so that "old" and 2 must still
 * stand together after a failure, and "new" and 3 after a later attempt. Failures come from
 * outside, through changed published files, server answers or files on the device.
 */
#include <fstream>

#include "FileList.h"
#include "audio/Audio.h"
#include "common/JavaMachine.h"
#include "common/SilentSound.h"
#include "common/ZipBuilder.h"
#include "graphics/TextureCache.h"
#include "managers/ResourceManager.h"
#include "model/platform/CurrentAccount.h"
#include "scenes/login/UpdateTest.h"
#include "utils/Cipher.h"

namespace fs = std::filesystem;
using namespace testing;

namespace {

constexpr char kStorageFailed[] = "The storage has failed. Updating again.";

constexpr const char* kNotWhole = "The update did not arrive whole.";

/// Sets a switch of the desktop's Java side for as long as it lives.
class DeviceTrait {
public:
    explicit DeviceTrait(const char* name) : m_name(name) { set("true"); }
    // The property becomes false whatever it was before, so two objects with the same name must
    // not overlap: the first to go would switch it off for both.
    ~DeviceTrait() { set("false"); }

private:
    void set(const char* value) {
        JNIEnv* java = JavaMachine::start();
        jclass system = java->FindClass("java/lang/System");
        jmethodID method = java->GetStaticMethodID(
            system, "setProperty", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;");
        java->CallStaticObjectMethod(system, method, java->NewStringUTF(m_name), java->NewStringUTF(value));
    }
    // Only the pointer is kept and the destructor reads it again, so the text must outlive the
    // object, as a literal does.
    const char* m_name;
};

struct NewDayCheck : eng::Object {
    void hear(eng::Object* isNewer) { result = eng::as<eng::Bool>(isNewer)->get(); }
    // Empty until the notification comes, which keeps "no answer yet" apart from the answer false.
    std::optional<bool> result;
};

struct UpdateGameTest : UpdateTest {
    /// Resources 2 are in use, and 3 are published.
    void installOldAndPublishNew() {
        publish(2, {{"art/a.bin", "old"}});
        update();
        publish(3, {{"art/a.bin", "new"}});
    }
    void expectOld() {
        EXPECT_EQ(content("art/a.bin"), "old");
        EXPECT_EQ(installed(), "2");
    }
    void expectNew() {
        EXPECT_EQ(content("art/a.bin"), "new");
        EXPECT_EQ(installed(), "3");
        // The number alone does not show that an update is finished: updating_res must be gone
        // from the store as well.
        EXPECT_EQ(versions()->getItem("updating_res"), std::nullopt);
    }
    // The purge drops the store and the call of versions makes it again at once, so what follows
    // rests on what the device has kept and not on memory.
    void restartStore() {
        VersionModel::purgeVersionModel();
        versions();
    }
    // Splitting gives one piece more than there are finds: two finds make three pieces, hence the
    // 1 taken off. The log keeps earlier attempts, so callers compare with the count they expect
    // so far.
    size_t countInLog(const std::string& part) const { return eng::split(logged(), part).size() - 1; }
};

}  // namespace

TEST_F(UpdateGameTest, GoesOnAtOnceWhenNothingIsNewer) {
    platform::CurrentAccount::setType(kLoginGuest);
    openScreen();
    // This global lives in the running script state. That it can still be printed at the end shows
    // that the scripts were not started afresh for nothing.
    run("untouched = true");
    EXPECT_THAT(texts(), Contains("Looking for updates..."));
    runToTheEnd();
    EXPECT_EQ(nextPage(), kPageAccount);
    EXPECT_EQ(platform::CurrentAccount::type(), kLoginOther) << "a guest without an id is none";
    EXPECT_THAT(run("print(untouched)"), ElementsAre(HasSubstr("true")));
    EXPECT_EQ(installed(), "1");
}

TEST_F(UpdateGameTest, BringsChangedNewAndPackedFilesAndRemovesWithdrawnOnes) {
    publish(2, {{"withdrawn.zip", ZipBuilder().bytes()}, {"withdrawn.bin", "2"}, {"same.bin", "same"}});
    update();
    EXPECT_EQ(content("withdrawn.bin"), "2");

    auto greeting = [](const char* words) {
        return eng::format(R"(local center = NotificationCenter:sharedNotificationCenter()
            center:registerScriptObserver(center, function() print("%s") end, "greet"))",
                           words);
    };
    // Both scripts observe "greet". The single line expected after the update proves that the old
    // observer is gone, and not merely joined by the new one.
    run(greeting("from the old script"));
    const std::string texts = readEnciphered("data/local.txt", tableKey());
    const std::string shader = content("shader/gray.fsh");
    const std::string places = readEnciphered("data/resource/resource.txt", tableKey());
    // Asked for before the update, so that the old table is already in use; the same call
    // afterwards must follow the new one to moved/.
    resources()->getEquipIcon(1004);
    ZipBuilder archive;
    archive.add(ZipBuilder::stored("event/", "")).add(ZipBuilder::deflated("event/a.bin", "unpacked"));
    publish(3, {{"scripts/init.lua", greeting("from the new script")},
                {"data/local.txt", eng::replaceAll(texts, "Looking for updates...", "One moment")},
                {"data/resource/resource.txt", eng::replaceAll(places, "icons/equip_", "moved/equip_")},
                {"moved/equip_1004.png", content("icons/equip_1004.png")},
                {"sounds/music/login.mp3", silence(60)},
                {"art/new 龙.bin", std::string(1 << 20, 'n')},
                {"packs/event.zip", archive.bytes()},
                {".zip", "no archive"},
                {"withdrawn.zip", "3"},
                {"withdrawn.bin", "3"},
                {"same.bin", "same"},
                {"shader/gray.fsh", shader}});
    // The list of 3 was made with these two files, but the server no longer has them. The update
    // must finish all the same and remove the withdrawn.bin that 2 brought.
    for (const char* name : {"withdrawn.zip", "withdrawn.bin"}) fs::remove(published() + name);
    update();

    EXPECT_EQ(installed(), "3");
    EXPECT_THAT(run("NotificationCenter:sharedNotificationCenter():postNotification('greet')"),
                ElementsAre(HasSubstr("from the new script")));
    resources()->getEquipIcon(1004);
    EXPECT_TRUE(eng::TextureCache::shared().get("moved/equip_1004.png"));
    EXPECT_TRUE(eng::Audio::shared().isMusicPlaying());
    EXPECT_EQ(content("art/new 龙.bin").size(), 1u << 20);
    EXPECT_EQ(content("event/a.bin"), "unpacked");
    // A name that is nothing but the ending counts as an ordinary file and is kept as it came.
    EXPECT_EQ(content(".zip"), "no archive");
    // The archive goes once its files are out, withdrawn.bin goes with its withdrawal, and the
    // shader equals the shipped one, so it needs no copy in the storage.
    for (const char* name : {"packs/event.zip", "withdrawn.bin", "shader/gray.fsh"})
        EXPECT_FALSE(fs::exists(VersionModel::getStoragePath() + name)) << name;
    // The file is the same in 2 and 3, so the log of both updates together may show one download.
    EXPECT_EQ(countInLog("same.bin download status, 2"), 1u);
    openScreen();
    EXPECT_TRUE(stage.find("One moment"));
}

TEST_F(UpdateGameTest, AWrongFileOrArchiveIsFetchedAgainAtTheNextStart) {
    installOldAndPublishNew();
    // As long as "new", 3 bytes, so the size in the list cannot give it away; only the md5 can.
    storage::replace(published() + "art/a.bin", "bad");
    update();
    runUntilShown(kNotWhole);
    expectOld();

    storage::replace(published() + "art/a.bin", "new");
    // Without a list on the server, the update after the restart can finish only from the entries
    // that the store has kept.
    fs::remove(published() + kFileList);
    restartStore();
    update();
    expectNew();

    publish(4, {{"pack.zip", "no archive"}});
    update();
    // This file matches its list entry but cannot be unpacked, so 3 stays installed and the one
    // entry remains to be fetched.
    EXPECT_EQ(installed(), "3");
    EXPECT_EQ(versions()->getNeedUpdateFileList()->count(), 1u);
}

TEST_F(UpdateGameTest, ACutDownloadIsToldAndTriedAgain) {
    std::atomic<int> status = 200;
    std::atomic<size_t> cutAt = std::string::npos;
    TestServer files([&](const TestServer::Request& request) -> TestServer::Answer {
        const std::string body = servers->rules().answer({request.target, {}, {}}).body;
        // The list and all else pass unchanged, so that the trouble strikes the download of a.bin
        // alone.
        if (!request.target.ends_with("a.bin")) return {200, body};
        return {.status = status, .body = body, .cutAt = cutAt};
    });
    const std::string config = readEnciphered("platform/config.txt", tableKey());
    // The game takes the server's address from this enciphered table, so the address is exchanged
    // and the table enciphered again before the first update.
    storage::replace(shipped() + "platform/config.txt.brova",
                     EncodeAES(tableKey(), eng::replaceAll(config, servers->address(), files.url(""))));
    installOldAndPublishNew();

    // Two of the three bytes of "new" arrive; npos further down lets the body through whole.
    cutAt = 2;
    openScreen();
    runUntilShown(kNotWhole);
    expectOld();
    cutAt = std::string::npos;
    status = 503;
    // The screen is not opened again: it keeps trying by itself, and the changed answer shows in a
    // later attempt.
    runUntilShown("The update server has a problem (503).");
    expectOld();
    status = 200;
    runToTheEnd();
    expectNew();
}

TEST_F(UpdateGameTest, AFolderThatCannotBeMadeIsToldAndTriedAgainAfterAPause) {
    installOldAndPublishNew();
    // 1 << 19 is 524,288 bytes, which with the 3 of a.bin gives the 0.50 MB in the text below.
    publish(3, {{"art/a.bin", "new"}, {"blocked/b.bin", std::string(1 << 19, 'b')}});
    // An empty file now has the name that the folder of b.bin needs, so the folder cannot be made.
    storage::replace(VersionModel::getStoragePath() + "blocked", "");
    openScreen();
    runUntilShown(kStorageFailed);
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({"Downloading 0.50 MB of new content", "0%"}));
    // Still a single error after this time, so the screen pauses between attempts and does not
    // fail anew in every frame.
    EXPECT_EQ(countInLog("UpdateGame onError"), 1u);
    EXPECT_EQ(installed(), "2");

    fs::remove(VersionModel::getStoragePath() + "blocked");
    runToTheEnd();
    expectNew();
}

TEST_F(UpdateGameTest, AListThatIsNoneOrLeavesTheStorageChangesNothing) {
    installOldAndPublishNew();
    // The first entry is good and its file is published. As "old" must stay nevertheless, one bad
    // path has to refuse the whole list.
    auto listWith = [](const std::string& path) {
        const std::string rest = "\t" + md5("new") + "\t3\r";
        return EncodeAES(tableKey(), "file\tmd5\tsize\rart/a.bin" + rest + path + rest);
    };
    expectError("enciphered data is damaged");
    const std::string good = readWholeFile(published() + kFileList);
    // Answers that are no enciphered list, a list without entries, and paths that climb out with
    // either slash, or would do so once "_low_quality" is taken out, start at the device's own
    // folder, hold a zero byte, are empty or name a folder. The zero byte needs the explicit
    // length 3, as the literal would otherwise end at "a".
    const std::string lists[] = {"<html>Service unavailable</html>",
                                 R"({"error":"busy"})",
                                 EncodeAES(tableKey(), "file\tmd5\tsize\r"),
                                 listWith("../../outside"),
                                 listWith("art\\..\\..\\outside"),
                                 listWith(".._low_quality/battle/unit/outside"),
                                 listWith(device() + "outside"),
                                 listWith(std::string("a\0b", 3)),
                                 listWith(""),
                                 listWith("art/"),
                                 listWith("art/.")};
    for (size_t failed = 0; auto& list : lists) {
        SCOPED_TRACE(failed);
        storage::replace(published() + kFileList, list);
        openScreen();
        // The log keeps the failures of earlier lists, so the third list, with failed at 2, waits
        // for a third entry.
        runUntil([&] { return countInLog("version check failed") > failed; });
        ++failed;
        runUntilShown(kNotWhole);
        expectOld();
        EXPECT_EQ(versions()->getItem("updating_res"), std::nullopt);
        EXPECT_TRUE(versions()->getNeedUpdateFileList()->empty());
    }
    storage::replace(published() + kFileList, good);
    runToTheEnd();
    expectNew();
}

TEST_F(UpdateGameTest, OnlyAnotherApplicationVersionLeadsToItsDownloadPage) {
    update();
    talkTo(server().address());
    // A hotspot may answer any request with a page of its own. That is no version, so it must
    // count as a failed update and not as a new game.
    answerRaw("version.php", "<html>Log in to this hotspot</html>");
    openScreen();
    runUntilShown(kNotWhole);
    EXPECT_THAT(logged(), Not(HasSubstr("update game!")));

    answerRaw("version.php", R"({"version":"2.0.0","res":"1"})");
    runUntil([&] { return countInLog("update game!") == 1; }, 0.1f);
    pass(5);
    EXPECT_FALSE(hasGoneOn());
    // He comes back without it, and then the old one will do again.
    EXPECT_THAT(texts(), Contains("A new version of the game is out.").Times(2));
    tap("m_pOK");
    // While the answer is still 2.0.0, OK leads to the download page once more; with 1.0.0 the
    // same button lets the game go on.
    EXPECT_EQ(countInLog("update game!"), 2u);
    answerRaw("version.php", R"({"version":"1.0.0","res":"1"})");
    tap("m_pOK");
    EXPECT_TRUE(hasGoneOn());
}

TEST_F(UpdateGameTest, AsksBeforeItUsesMobileData) {
    installOldAndPublishNew();
    // Switched on only now, so that 2 is installed without the question.
    DeviceTrait onTheRoad("zelk.mobileData");
    openScreen();
    runUntil([] { return DMessageBox::getTopBox() != nullptr; });
    pass(1);
    expectOld();
    tap("m_pOK");
    runToTheEnd();
    expectNew();
}

TEST_F(UpdateGameTest, ADeviceGetsTheBattleAnimationsOfItsStrength) {
    publish(2, {{"battle/unit/9.bin", "full"}, {"battle/unit/9_low_quality.bin", "reduced"}});
    update();
    EXPECT_EQ(content("battle/unit/9.bin"), "full");

    DeviceTrait weak("zelk.smallMemory");
    publish(3, {{"battle/unit/9.bin", "fuller"},
                {"battle/unit/9_low_quality.bin", "reduced"},
                {"art_low_quality.bin", "art"}});
    update();
    // The reduced file takes the plain name, and nothing is stored under its own. It must replace
    // the full one although it is the same in 2 and 3. Outside battle/unit the ending has no such
    // meaning, so art_low_quality.bin keeps its name.
    EXPECT_EQ(content("battle/unit/9.bin"), "reduced");
    EXPECT_EQ(content("battle/unit/9_low_quality.bin"), "");
    EXPECT_EQ(content("art_low_quality.bin"), "art");
    EXPECT_EQ(installed(), "3");
}

TEST_F(UpdateGameTest, AStoreThatIsDamagedOrOutdatedGoesBackToTheShippedResources) {
    auto overwrite = [&](std::streamoff from) {
        // The store has to let go of its file before the bytes are changed. The stream's default
        // mode keeps the rest of the file: from 3 * 4096 only bytes 12,288 to 20,479 are
        // overwritten, and the start stays intact.
        VersionModel::purgeVersionModel();
        std::fstream(device() + "version").seekp(from) << std::string(8192, 'x');
    };
    expectError("Error open DB");
    publish(3, {{"art/a.bin", "new"}});
    // The flag says whether the player is told. An outdated version or a res below the shipped 1
    // goes back quietly, while overwritten bytes bring up the storage text.
    const std::pair<std::function<void()>, bool> mishaps[] = {
        {[&] { versions()->setItem("version", "0.9.0"); }, false},
        {[&] { versions()->setItem("res", "0"); }, false},
        {[&] { overwrite(0); }, true},
        {[&] { overwrite(3 * 4096); }, true},
    };
    update();
    for (auto& [mishap, isTold] : mishaps) {
        restartStore();
        expectNew();
        mishap();
        restartStore();
        EXPECT_EQ(installed(), "1");
        EXPECT_EQ(content("art/a.bin"), "");
        openScreen();
        // One short frame only, as the text must be looked for before the update gets any further.
        stage.frame(0.01f);
        EXPECT_EQ(stage.find(kStorageFailed) != nullptr, isTold);
        runToTheEnd();
        expectNew();
        pass(5);
    }
}

TEST_F(UpdateGameTest, WithoutAStoreTheGameGoesOnWithItsDownloads) {
    installOldAndPublishNew();
    VersionModel::purgeVersionModel();
    // As on a full disk, there is no place for the journal.
    const std::string journal = device() + "version-wal";
    fs::create_directory(journal);
    expectError("DB");
    expectError("VersionModel");
    update();
    EXPECT_TRUE(stage.find(kStorageFailed));
    // Unlike a damaged store, one that cannot be opened for now does not cost the downloads: the
    // file of 2 stays in use.
    EXPECT_EQ(content("art/a.bin"), "old");
    eng::Ref<NewDayCheck> check = eng::make<NewDayCheck>();
    // Observed before the check starts, so that its answer cannot be missed.
    gameCenter()->addObserver(check.get(), &NewDayCheck::hear, "check res version complete");
    versions()->checkResVersion();
    runUntil([&] { return check->result.has_value(); });
    EXPECT_EQ(check->result, false) << "nobody is sent back for an update that cannot be kept";

    fs::remove(journal);
    // There is no restartStore here: the next update has to get the store working again by itself.
    update();
    expectNew();
}
