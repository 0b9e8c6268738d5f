#include "layout/LayoutOwner.h"

#include <set>

#include "core/Format.h"
#include "core/Log.h"
#include "scene/Node.h"

namespace eng {

namespace {
MissingMemberWatcher missingWatcher;
}

void watchMissingMembers(MissingMemberWatcher watcher) {
    missingWatcher = std::move(watcher);
}

MemberBase::~MemberBase() {
    // A member filled by plain assignment may still be Missing but has a value, so it is not
    // reported.
    if (m_state == State::Missing && !m_value && missingWatcher)
        missingWatcher(placeAndName("no layout has"));
}

void MemberBase::attach(LayoutOwner* owner, const char* name, int number, KindTest isOfKind, Place place) {
    m_previous = std::exchange(owner->m_lastMember, this);
    m_name = name;
    if (m_name.ends_with('?')) {
        m_name.remove_suffix(1);
        m_state = State::Settled;
    }
    m_number = number;
    m_isOfKind = isOfKind;
    m_place = place;
}

std::string MemberBase::fullName() const {
    if (m_number == kUnnumbered) return std::string(m_name);
    // Number 2 makes m_pStar2 of m_pStar, and m_pItem2Name of m_pItem%dName.
    return m_name.find('%') == m_name.npos ? format("%s%d", m_name, m_number) : format(m_name, m_number);
}

std::string MemberBase::placeAndName(const char* fault) const {
    return format("%s:%u: %s %s", m_place.file_name(), m_place.line(), fault, fullName());
}

bool MemberBase::bind(std::string_view name, Object* value) {
    // The part before the number is compared first, which spares building the full name when that
    // already differs.
    bool isMine = m_number == kUnnumbered
                      ? name == m_name
                      : name.starts_with(m_name.substr(0, m_name.find('%'))) && name == fullName();
    if (!isMine) {
        // Only an unread member turns Missing; a settled one stays settled when other names come
        // by.
        if (m_state == State::Unread) m_state = State::Missing;
        return false;
    }
    m_state = State::Settled;
    // A wrong kind also drops the value of an earlier node, and the name still counts as taken.
    m_value = m_isOfKind(value) ? value : nullptr;
    if (!m_value) assertion("layout member of the wrong kind: " + std::string(name), m_place);
    return true;
}

Object* MemberBase::use(Object* (*makeStandIn)()) const {
    if (m_value) return m_value;
    if (m_standIn) return m_standIn;
    m_standIn = makeStandIn();
    // Every row of a list would say the same.
    static std::set<std::string> reported;
    std::string fault =
        m_name.empty() ? "a row of layout members has no such place" : placeAndName("the layout has no");
    if (reported.insert(fault).second) logError("%s", fault.c_str());
    return m_standIn;
}

const Callbacks::Entry* Callbacks::find(std::string_view name) const {
    for (const Entry& entry : m_entries)
        if (entry.name == name) return &entry;
    return m_previous ? m_previous->find(name) : nullptr;
}

bool LayoutOwner::assignMember(Object* target, std::string_view name, Node* node) {
    return LayoutOwner::assignCustomProperty(target, name, node);
}

bool LayoutOwner::assignCustomProperty(Object* target, std::string_view name, Object* value) {
    if (!isSelf(target)) return false;
    bool taken = false;
    for (MemberBase* member = m_lastMember; member; member = member->m_previous)
        taken |= member->bind(name, value);
    return taken;
}

SenderCallback LayoutOwner::resolveMenuCallback(Object* target, std::string_view name) {
    auto entry = m_lastCallbacks && isSelf(target) ? m_lastCallbacks->find(name) : nullptr;
    if (!entry) return nullptr;
    return entry->plain ? SenderCallback(target, entry->plain) : SenderCallback(target, entry->menu);
}

ControlCallback LayoutOwner::resolveControlCallback(Object* target, std::string_view name) {
    auto entry = m_lastCallbacks && isSelf(target) ? m_lastCallbacks->find(name) : nullptr;
    return entry ? ControlCallback(target, entry->control) : nullptr;
}

bool LayoutOwner::isSelf(Object* target) const {
    // The cast to void gives the address of the whole object, so different bases of one object
    // compare equal.
    return dynamic_cast<const void*>(this) == dynamic_cast<const void*>(target);
}

}  // namespace eng
