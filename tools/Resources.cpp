/*
 * Brings a target folder up to date with a source folder. A Packer loads the sources and the kit,
 * merges table pieces, and compares a fingerprint of each source with the one in the ledger of the
 * last run. Outdated sources go through makeFiles on several threads; then files that no source
 * claims any more are removed, and the file list and the ledger are written. Removal and list have
 * to follow the making, because it fills in the file names they work with.
 */
#include "Resources.h"

#include <algorithm>
#include <atomic>
#include <fstream>
#include <sstream>
#include <thread>

#include "FileList.h"
#include "Kit.h"
#include "Mistakes.h"
#include "Sources.h"
#include "Tables.h"
#include "core/Text.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* kKitFolder = "kit";
constexpr const char* kTableHeader = "header.txt";
/// Resources that tell their number get a list of their files.
constexpr const char* kResourceNumber = "platform/version.json";
/// In the target: a line for each source with its path, fingerprint, names of the kit and files.
constexpr const char* kLedger = ".packed";

/// What was made of one source, and of what.
struct Record {
    /// Empty when it has to be made again.
    std::string fingerprint;
    // `asked` has the kit names that makeFiles noted for the source, so that a changed definition
    // outdates its users. `files` are paths relative to the target.
    std::set<std::string> asked, files;
};
using Ledger = std::map<std::string, Record>;

// Flushing before the test makes a full disk show here; in the destructor it would go unnoticed. A
// folder that cannot be created shows as a stream that did not open.
bool writeFile(const fs::path& path, std::string_view bytes) {
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    std::ofstream file(path, std::ios::binary);
    if (file << bytes << std::flush) return true;
    eng::logError("cannot be written: %s", path.c_str());
    return false;
}

Ledger readLedger(const fs::path& path) {
    Ledger ledger;
    for (auto& line : eng::split(readWholeFile(path), "\n")) {
        auto cells = eng::split(line, "\t");
        // A line without path, fingerprint and names is skipped, so its source counts as new and
        // is made again.
        if (cells.size() < 3) continue;
        auto asked = wordsOf(cells[2]);
        ledger[cells[0]] = {cells[1], {asked.begin(), asked.end()}, {cells.begin() + 3, cells.end()}};
    }
    return ledger;
}

// Must match readLedger: tabs between cells, spaces between kit names. A source with two names and
// two files becomes "a.xml, 123, red blue, a.png, b.png" with tabs for the commas, so paths must
// not contain tabs or line breaks.
bool writeLedger(const fs::path& path, const Ledger& ledger) {
    std::string text;
    for (auto& [source, record] : ledger) {
        text += source + '\t' + record.fingerprint + '\t';
        for (auto& name : record.asked) text += name + ' ';
        for (auto& file : record.files) text += '\t' + file;
        text += '\n';
    }
    return writeFile(path, text);
}

// One run over one pair of folders. `m_sources` maps paths relative to the source folder to
// contents. After joinTables neither it nor the kit changes, which lets the workers read both
// without a lock.
class Packer {
public:
    Packer(fs::path source, fs::path target, std::string maker)
        : m_source(std::move(source)), m_target(std::move(target)), m_maker(std::move(maker)) {}

    bool run() {
        // Stops before anything is written, so a mistake in the kit or a table leaves the target
        // as it was.
        if (!readSources() || !joinTables()) return false;
        const Ledger before = readLedger(m_target / kLedger);
        Ledger now;
        // Points into `now`. The nodes of a map stay where they are when more are added, so the
        // pointers hold.
        std::vector<Ledger::value_type*> outdated;
        for (auto& [path, content] : m_sources) {
            auto known = before.find(path);
            // A new source starts with an empty fingerprint, which no computed one equals, and so
            // is outdated.
            auto& entry = *now.emplace(path, known == before.end() ? Record() : known->second).first;
            if (!isUpToDate(path, entry.second)) outdated.push_back(&entry);
        }
        // A failure does not end the run: the sources that succeeded are still listed and
        // recorded, and the failed ones are tried again next time.
        bool made = makeAll(outdated);
        bool distinct = removeLeftovers(before, now);
        // The list goes first: what the ledger does not know yet is made and listed again.
        return writeFileList(now, outdated) && writeLedger(m_target / kLedger, now) && made && distinct;
    }

private:
    bool readSources() {
        std::error_code error;
        fs::recursive_directory_iterator files(m_source, error);
        // A folder that cannot be opened yields no files. Without this the run would go on and
        // take everything made earlier for leftovers.
        bool sound = !error;
        for (auto& file : files) {
            if (!file.is_regular_file() || file.path().extension() == ".md") continue;
            fs::path path = file.path().lexically_relative(m_source);
            std::string content = readWholeFile(file.path());
            // Only a "kit" at the top counts: "kit/a.xml" is shared, "ui/kit/a.xml" an ordinary
            // source.
            if (*path.begin() != kKitFolder) {
                m_sources[path] = std::move(content);
                continue;
            }
            Mistakes mistakes(path);
            m_kit.add(Element::parse(content, mistakes), mistakes);
            // Reading goes on after a mistake, so one run reports those of all kit files.
            sound &= !mistakes.any();
        }
        return sound;
    }

    /// Puts each shared table in the place of its pieces. A file of the table's own name is one of them.
    bool joinTables() {
        // Collected beforehand, since the second loop removes and inserts sources while it works.
        std::vector<std::string> folders;
        for (auto& [path, content] : m_sources)
            if (fs::path(path).filename() == kTableHeader) folders.push_back(fs::path(path).parent_path());
        for (auto& folder : folders) {
            // Taken out first, or the header would be gathered as a piece too. With
            // "data/items/header.txt", the pieces are "data/items.txt" and all below
            // "data/items/", in the order of their paths, and the table takes the name
            // "data/items.txt".
            std::string header = m_sources.extract(folder + '/' + kTableHeader).mapped();
            std::vector<TablePiece> pieces;
            std::erase_if(m_sources, [&](auto& source) {
                bool belongs = source.first.starts_with(folder + '/') || source.first == folder + ".txt";
                if (belongs) pieces.push_back({source.first, source.second});
                return belongs;
            });
            auto table = joinTable(header, pieces);
            if (!table) return false;
            m_sources[folder + ".txt"] = *table;
        }
        return true;
    }

    // Covers all that the result depends on: maker, content and the kit definitions asked for. As
    // `asked` is a sorted set, the same input gives the same text in each run.
    std::string fingerprint(const std::string& path, const Record& record) const {
        std::string all = m_maker + m_sources.at(path);
        for (auto& name : record.asked) all += '\n' + m_kit.definitionOf(name);
        return std::to_string(std::hash<std::string>()(all));
    }

    // A file deleted from the target outdates its source as well; one that was merely altered
    // there does not.
    bool isUpToDate(const std::string& path, const Record& record) const {
        return record.fingerprint == fingerprint(path, record) &&
               std::ranges::all_of(record.files, [&](auto& file) { return fs::exists(m_target / file); });
    }

    // Workers draw indices from a shared counter, so each record is written by one thread only.
    // Three sources on eight cores get three threads; the 1 is for systems that report 0 cores.
    bool makeAll(const std::vector<Ledger::value_type*>& sources) const {
        std::atomic<size_t> next = 0;
        std::vector<std::jthread> workers(
            std::min<size_t>(sources.size(), std::max(1u, std::thread::hardware_concurrency())));
        for (auto& worker : workers)
            worker = std::jthread([&] {
                for (size_t i; (i = next++) < sources.size();) make(sources[i]->first, sources[i]->second);
            });
        // Destroying the threads joins them. The records must not be read before that.
        workers.clear();
        return std::ranges::none_of(sources, [](auto source) { return source->second.fingerprint.empty(); });
    }

    // The fingerprint comes last: any earlier return leaves it empty, which marks the failure for
    // makeAll and the next run. It also needs `asked`, which makeFiles fills.
    void make(const std::string& path, Record& record) const {
        record = {};
        auto files = makeFiles(path, m_sources.at(path), m_kit, record.asked);
        if (!files) return;
        for (auto& [file, bytes] : *files) {
            // Noted before writing, so that even a half written file has an owner and can be
            // removed later.
            record.files.insert(file);
            if (!writeFile(m_target / file, bytes)) return;
        }
        record.fingerprint = fingerprint(path, record);
    }

    // `files` spans all records, `changed` just those remade in this run.
    bool writeFileList(const Ledger& ledger, const std::vector<Ledger::value_type*>& made) const {
        if (!m_sources.contains(kResourceNumber)) return true;
        std::set<std::string> files, changed;
        for (auto& [source, record] : ledger) files.insert(record.files.begin(), record.files.end());
        for (auto source : made) changed.insert(source->second.files.begin(), source->second.files.end());
        return writeFile(m_target / kFileList, makeFileList(m_target, files, changed));
    }

    /// False when two sources make the same file; both are then made again next time.
    bool removeLeftovers(const Ledger& before, Ledger& now) const {
        std::map<std::string, std::string> sourceOf;
        bool distinct = true;
        for (auto& [source, record] : now) {
            for (auto& file : record.files) {
                auto [first, isNew] = sourceOf.emplace(file, source);
                if (isNew) continue;
                eng::logError("%s is made by both %s and %s", file.c_str(), first->second.c_str(),
                              source.c_str());
                // Without this the next run would find both sources unchanged and report success.
                // The other record exists already, so the lookup adds nothing to the map being
                // iterated.
                record.fingerprint = now[first->second].fingerprint = "";
                distinct = false;
            }
        }
        std::error_code error;
        // Covers sources that were deleted, that make other files now, or that failed in this run.
        for (auto& [source, record] : before)
            for (auto& file : record.files)
                if (!sourceOf.contains(file)) fs::remove(m_target / file, error);
        return distinct;
    }

    fs::path m_source, m_target;
    std::string m_maker;
    Kit m_kit;
    std::map<std::string, std::string> m_sources;
};

}  // namespace

bool makeResources(const std::string& source, const std::string& target, const std::string& maker) {
    return Packer(source, target, std::to_string(std::hash<std::string>()(maker))).run();
}

// Streaming a file that did not open or is empty adds nothing, so both give an empty string.
std::string readWholeFile(const std::string& path) {
    std::ostringstream content;
    content << std::ifstream(path, std::ios::binary).rdbuf();
    return std::move(content).str();
}
