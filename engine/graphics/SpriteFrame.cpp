/*
 * Keeps frames by name, each with a counted reference. Adding under a known name replaces the
 * frame, and removing one gives up only the cache's reference, so a frame held elsewhere lives on.
 */
#include "graphics/SpriteFrame.h"

namespace eng {

SpriteFrameCache& SpriteFrameCache::shared() {
    // Lives as long as the process.
    static SpriteFrameCache* cache = new SpriteFrameCache;
    return *cache;
}

SpriteFrame* SpriteFrameCache::get(std::string_view name) const {
    auto found = m_frames.find(name);
    return found == m_frames.end() ? nullptr : found->second.get();
}

void SpriteFrameCache::add(SpriteFrame* frame, std::string_view name) {
    if (frame) m_frames[std::string(name)] = frame;
}

void SpriteFrameCache::remove(std::string_view name) {
    auto found = m_frames.find(name);
    if (found != m_frames.end()) m_frames.erase(found);
}

void SpriteFrameCache::removeAllOf(const Texture* texture) {
    std::erase_if(m_frames, [&](auto& entry) { return entry.second->getTexture() == texture; });
}

void SpriteFrameCache::removeUnused() {
    // A count of 1 is the cache's own reference.
    std::erase_if(m_frames, [](auto& entry) { return entry.second->retainCount() == 1; });
}

}  // namespace eng
