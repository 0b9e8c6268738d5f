#pragma once

#include "core/Array.h"
#include "core/Dictionary.h"
#include "utils/CSVDecoder.h"
#include "utils/Notification.h"

/// Base of every record: a row of a table, or something that the server tells of the player.
class ValueObjcet : public eng::Object, public Notification {
public:
    virtual void reset() { isSynced = false; }

    /// The server's data has arrived.
    bool isSynced = false;
};

/// Makes a record that reads itself from a table row or an answer by its function `load`.
template <class Record, class Source>
Record* createRecord(const Source& source) {
    return eng::create<Record>([&](Record* record) {
        record->load(source);
        return record->init();
    });
}

/// Makes a record of each row of a table, stored under the number in its key column. Later rows win.
template <class Record>
void loadRecords(std::string_view table, eng::Dictionary& records, size_t keyColumn = 0) {
    eng::ReleasePool pool;
    for (auto& row : CSVDecoder::create(table)->getData())
        records.set(row[keyColumn].key(), createRecord<Record>(row));
}

/// The same in the order of the table.
template <class Record>
void loadRecords(std::string_view table, eng::Array& records) {
    eng::ReleasePool pool;
    for (auto& row : CSVDecoder::create(table)->getData()) records.add(createRecord<Record>(row));
}

/// A new list of the records, in the order in which they were first stored.
inline eng::Array* listRecords(const eng::Dictionary& records) {
    auto* list = eng::Array::create(records.count());
    for (auto& entry : records) list->add(entry.value);
    return list;
}

/// Fills a caller's list, which may be null, with the records.
inline void copyRecords(const eng::Array& records, eng::Array* list) {
    if (!list) return;
    list->clear();
    list->addAll(&records);
}

/// Lets a cell or page show another record, or none: it redraws now and whenever the record posts the name.
/// Nothing happens for the record that it shows already.
///
///     void MailCell::setMailInfo(mail::MailInfo* mail) {
///         showRecord(m_mail, mail, this, &MailCell::updateView, "update mail");
///     }
template <class Record, class View, class Base>
void showRecord(eng::Ref<Record>& shown, Record* record, View* view, void (Base::*redraw)(),
                std::string_view name) {
    if (shown == record) return;
    if (shown) shown->removeAllObservers(view);
    shown = record;
    if (record) record->addObserver(view, redraw, name);
    (view->*redraw)();
}
