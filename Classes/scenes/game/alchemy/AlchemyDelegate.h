/*
 * Keeps track of which pill view is open and what it shows, for classes that present such views.
 * Overrides of showInfoView can call this version to record the type, pill and object.
 */
#pragma once

#include "core/Ref.h"
#include "model/alchemy/AlchemyCurInfo.h"

enum AlchemyViewType : uint32_t {
    kAlchemyNone,
    kAlchemyInfoView,
    kAlchemyEnhanceView,
    /// Where pills are dissolved.
    kAlchemyMultiSelectView,
};

/// Whoever shows the views about pills; it keeps what it shows.
class AlchemyDelegate {
public:
    virtual ~AlchemyDelegate() = default;
    virtual void closeInfoView(AlchemyViewType) {
        // The qualified name runs this class's version even if showInfoView is overridden, so
        // closing just clears the record.
        AlchemyDelegate::showInfoView(kAlchemyNone, nullptr, nullptr);
    }
    virtual void showInfoView(AlchemyViewType type, alchemy::AlchemyCurInfo* pill, eng::Object* object) {
        m_alchemyViewType = type;
        m_shownPill = pill;
        m_shownObject = object;
    }
    virtual void showAlchemyView() {}

protected:
    AlchemyViewType m_alchemyViewType = kAlchemyNone;
    // Held by reference count, so the pill outlives its removal elsewhere while it is shown.
    eng::Ref<alchemy::AlchemyCurInfo> m_shownPill;
    eng::Ref<eng::Object> m_shownObject;
};
