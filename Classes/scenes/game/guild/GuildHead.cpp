/*
 * Writes a guild's numbers and notices into the strip's labels and bar, and builds the animation
 * for the gains of a contribution. The setters keep no values; the only state is m_lines, the rich
 * labels that setNotice puts in place of the layout's plain ones on first use.
 */
#include "scenes/game/guild/GuildHead.h"

#include "scenes/game/common/Armatures.h"
#include "utils/UIUtil.h"

namespace {

/// A line with marks that stands in place of a plain label.
RichLabelTTF* replace(Label* plain) {
    auto line = RichLabelTTF::create("", plain->getFontName(), plain->getFontSize(), plain->getDimensions(),
                                     plain->getHorizontalAlignment(), plain->getVerticalAlignment());
    line->setFontFillColor(plain->getFontFillColor());
    line->setOpacity(plain->getOpacity());
    UIUtil::duplicate(static_cast<Node*>(line), static_cast<Node*>(plain));
    // Has to come before the removal, after which the plain label no longer has a parent to ask
    // for.
    plain->getParent()->addChild(line, plain->getZOrder());
    plain->removeFromParent();
    return line;
}

}  // namespace

void GuildHead::setUserExp(unsigned contribution) {
    setLabel(m_contribution, contribution ? std::to_string(contribution) : "--");
}

void GuildHead::setGuildExp(unsigned contribution, unsigned next, float duration) {
    setLabel(m_next, next ? eng::format("%d/%d", contribution, next) : "--/--");
    // 30 of 120 gives 0.25. A next of 0 gives a full bar and avoids the division by zero.
    m_bar->setPercent(next ? float(contribution) / float(next) : 1, duration);
}

void GuildHead::setNotice(const eng::Array* notices) {
    // Of the latest three the older ones show, the oldest above.
    const size_t latest = notices ? std::min<size_t>(notices->count(), 3) : 0;
    // With three or more notices the two lines show entries 2 and 1, with two notices entries 1
    // and 0, and with one notice entry 0 above an empty line.
    for (size_t i = 0; i < m_lines.size(); i++) {
        // Done once for each line: a label that has been replaced has no parent, so it could not
        // be replaced again.
        if (!m_lines[i] && m_notices[i]) m_lines[i] = replace(m_notices[i]);
        setLabel(m_lines[i], i < latest ? notices->at<guild::GuildNotice>(latest - 1 - i)->getMarquee() : "");
    }
}

sp::Armature* GuildExpEffect::getArmature(unsigned guildGain, unsigned ownGain) {
    sp::Armature* effect = resources()->getUIAnimate("jumpGuild");
    if (!effect) return nullptr;
    effect->setPosition({kDesignSize.width / 2, kDesignSize.height / 2});
    // Each gain goes into three bones, the guild's into shuzi2_1 to shuzi2_3 and the player's own
    // into shuzi1_1 to shuzi1_3, with a separate label for each bone.
    for (const auto& [bones, gain] : {std::pair("shuzi2_%d", guildGain), std::pair("shuzi1_%d", ownGain)})
        for (int bone = 1; bone <= 3; bone++) {
            auto number = BitmapLabel::create(eng::format("+%d", gain), "fonts/number1.fnt");
            number->setAnchorPoint({0, 0.5});
            number->setScale(1.6f);
            putInBone(effect, eng::format(bones, bone), number);
        }
    return effect;
}
