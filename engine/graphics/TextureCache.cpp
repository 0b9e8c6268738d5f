#include "graphics/TextureCache.h"

#include "core/Log.h"
#include "files/Files.h"
#include "graphics/Image.h"

namespace eng {

TextureCache& TextureCache::shared() {
    // Lives as long as the process.
    static TextureCache* cache = new TextureCache;
    return *cache;
}

// Loaded files stand under their full path, added pictures under the key as it was given.
TextureCache::Textures::const_iterator TextureCache::find(std::string_view key) const {
    auto found = m_textures.find(key);
    return found != m_textures.end() ? found : m_textures.find(pathOf(key));
}

// Layouts ask for the same pictures again and again; those found once cost no look at the files.
std::string TextureCache::pathOf(std::string_view file) const {
    if (m_generation != Files::shared().getGeneration()) m_paths.clear();
    m_generation = Files::shared().getGeneration();
    if (auto known = m_paths.find(file); known != m_paths.end()) return known->second;
    std::string path = Files::shared().fullPath(file);
    if (path != file) m_paths.emplace(file, path);
    return path;
}

Texture* TextureCache::get(std::string_view key) const {
    auto found = find(key);
    return found == m_textures.end() ? nullptr : found->second.get();
}

Texture* TextureCache::load(std::string_view file) {
    if (file.empty()) return nullptr;
    if (Texture* known = get(file)) return known;
    std::string path = pathOf(file);
    auto read = [path]() -> Ref<Image> {
        auto image = Ref<Image>::adopt(new Image);
        return image->initWithFile(path) ? image : nullptr;
    };
    Ref<Image> image = read();
    if (!image) {
        logWarning("no picture %s", std::string(file).c_str());
        return nullptr;
    }
    Texture* texture = add(image, path);
    // The file can be read again, so the picture need not be kept.
    if (texture) texture->setSource(read);
    return texture;
}

Texture* TextureCache::add(Image* image, std::string_view key) {
    if (Texture* known = get(key)) return known;
    Texture* texture = eng::create<Texture>(&Texture::initWithImage, image);
    if (texture) m_textures[std::string(key)] = texture;
    return texture;
}

void TextureCache::remove(std::string_view key) {
    auto found = find(key);
    if (found != m_textures.end()) m_textures.erase(found);
}

void TextureCache::remove(const Texture* texture) {
    std::erase_if(m_textures, [&](auto& entry) { return entry.second == texture; });
}

void TextureCache::removeUnused() {
    std::erase_if(m_textures, [](auto& entry) { return entry.second->retainCount() == 1; });
}

void TextureCache::logSummary() const {
    size_t bytes = 0;
    for (const auto& [key, texture] : m_textures) bytes += texture->getByteCount();
    log("%zu textures, %zu KB", m_textures.size(), bytes / 1024);
}

void TextureCache::logContents() const {
    for (const auto& [key, texture] : m_textures)
        log("\"%s\": %d x %d, %zu KB, held %u times", key.c_str(), texture->getPixelsWide(),
            texture->getPixelsHigh(), texture->getByteCount() / 1024, texture->retainCount() - 1);
    logSummary();
}

}  // namespace eng
