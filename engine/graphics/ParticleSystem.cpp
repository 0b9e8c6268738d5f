/*
 * Emits, moves and draws particles by settings that come from a property list or from the caller.
 * update() turns passing time into births, then ages and moves what lives; draw() makes a quad of
 * each particle and hands them to the renderer in one call. newborn() settles the random values
 * and the rates of change at birth, so move() needs no chance of its own. A particle also keeps
 * its birthplace, which draw() compares with the system's present place to leave it behind when
 * the system moves.
 */
#include "graphics/ParticleSystem.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <algorithm>
#include <cmath>

#include "core/Log.h"
#include "core/Random.h"
#include "core/Text.h"
#include "core/Values.h"
#include "files/PropertyList.h"
#include "graphics/Image.h"
#include "graphics/Renderer.h"
#include "graphics/ShaderCache.h"
#include "graphics/TextureCache.h"

namespace eng {

namespace {

constexpr float kRadians = float(M_PI) / 180;
constexpr unsigned kMaxParticles = 10000;
constexpr size_t kMaxPictureBytes = 16 << 20;

float either() {
    return 2 * randomUnit() - 1;
}

float pick(const Varying<float>& range) {
    return range.value + range.variance * either();
}

/// Red, green, blue and alpha from 0 to 1.
Matrix::Column pick(const Varying<Color4>& range) {
    // Each channel draws its own chance, so a variance can shift the hue too. The clamp holds sums
    // past the ends: 250 with a variance of 20 may reach 270 and counts as 1.
    auto part = [](int value, int variance) {
        return std::clamp((float(value) + float(variance) * either()) / 255, 0.0f, 1.0f);
    };
    const auto& [color, variance] = range;
    return Matrix::Column{part(color.r, variance.r), part(color.g, variance.g), part(color.b, variance.b),
                          part(color.a, variance.a)};
}

/// The picture inside a particle file: packed with zlib or gzip, as Base64.
std::vector<uint8_t> unpacked(std::string text) {
    // The decoder wants groups of four characters, which line breaks and indents inside the text
    // would upset.
    std::erase_if(text, [](char c) { return isBlank(c); });
    std::vector<uint8_t> packed(text.size() / 4 * 3 + 3);
    // Padding is counted in the length as zero bytes. They do no harm, since inflating stops at
    // the end of the packed stream.
    int length =
        EVP_DecodeBlock(packed.data(), reinterpret_cast<const uint8_t*>(text.data()), int(text.size()));
    if (length <= 0) return {};

    // The room grows with the packed length up to the cap: 300 bytes get 309,600, and from 16,257
    // bytes on it is 16 MiB.
    std::vector<uint8_t> result(std::min(kMaxPictureBytes, size_t(length) * 1032));
    z_stream stream{};
    stream.next_in = packed.data();
    stream.avail_in = uInt(length);
    stream.next_out = result.data();
    stream.avail_out = uInt(result.size());
    // 15 allows the largest window, and adding 32 lets zlib tell a zlib header from a gzip one by
    // itself.
    constexpr int kFindHeader = 15 + 32;
    if (inflateInit2(&stream, kFindHeader) != Z_OK) return {};
    // Z_FINISH reports the stream's end only if all of it fitted in one go, so a picture that is
    // cut short, damaged or too large comes out empty.
    bool whole = inflate(&stream, Z_FINISH) == Z_STREAM_END;
    result.resize(whole ? stream.total_out : 0);
    inflateEnd(&stream);
    return result;
}

}  // namespace

bool ParticleSystem::init() {
    setShaderProgram(ShaderCache::defaultProgram());
    return Node::init();
}

bool ParticleSystem::initWithFile(std::string_view file) {
    Ref<Dictionary> values = readPropertyList(file);
    // The folder keeps its slash: "fx/fire.plist" gives "fx/". Without a slash rfind() gives npos,
    // which plus 1 wraps to 0, and the folder is empty.
    return values && ParticleSystem::init() && readFile(*values, file.substr(0, file.rfind('/') + 1));
}

bool ParticleSystem::readFile(const Dictionary& file, std::string_view folder) {
    // A missing entry, an infinity or a NaN reads as 0, so none of them gets into the settings.
    auto number = [&](const std::string& name) {
        String* text = file.get<String>(name);
        float value = text ? text->floatValue() : 0;
        return std::isfinite(value) ? value : 0;
    };
    auto varying = [&](const std::string& name, const std::string& variance) {
        return Varying<float>{number(name), number(variance)};
    };
    auto color = [&](const std::string& name) {
        auto part = [&](const char* end) {
            return uint8_t(std::clamp(number(name + end), 0.0f, 1.0f) * 255);
        };
        return Color4{part("Red"), part("Green"), part("Blue"), part("Alpha")};
    };
    ParticleSettings& s = m_settings;
    s.totalParticles = std::min(toUnsigned(number("maxParticles")), kMaxParticles);
    s.duration = number("duration");
    s.life = varying("particleLifespan", "particleLifespanVariance");
    // Births are spread so that the full number can live at once: 100 particles that live 2
    // seconds need 50 a second. Without a life span the rate is 0 and update() bears none.
    s.emissionRate = s.life.value > 0 ? float(s.totalParticles) / s.life.value : 0;
    s.angle = varying("angle", "angleVariance");
    s.startSize = varying("startParticleSize", "startParticleSizeVariance");
    s.endSize = varying("finishParticleSize", "finishParticleSizeVariance");
    s.startSpin = varying("rotationStart", "rotationStartVariance");
    s.endSpin = varying("rotationEnd", "rotationEndVariance");
    s.startColor = {color("startColor"), color("startColorVariance")};
    s.endColor = {color("finishColor"), color("finishColorVariance")};
    // Just the spread goes into the settings; the place itself moves the node.
    s.sourcePosition.variance = {number("sourcePositionVariancex"), number("sourcePositionVariancey")};
    // A place that the system was given before stays.
    if (getPosition() == Point()) setPosition({number("sourcePositionx"), number("sourcePositiony")});
    s.mode = number("emitterType") == 1 ? ParticleSettings::Radius : ParticleSettings::Gravity;
    s.gravity = {number("gravityx"), number("gravityy")};
    s.speed = varying("speed", "speedVariance");
    s.radialAcceleration = varying("radialAcceleration", "radialAccelVariance");
    s.tangentialAcceleration = varying("tangentialAcceleration", "tangentialAccelVariance");
    // The larger radius is the start, so particles usually spiral inwards.
    s.startRadius = varying("maxRadius", "maxRadiusVariance");
    s.endRadius = varying("minRadius", "minRadiusVariance");
    s.rotatePerSecond = varying("rotatePerSecond", "rotatePerSecondVariance");

    setTexture(readTexture(file, folder));
    setBlendFunction({toUnsigned(number("blendFuncSource")), toUnsigned(number("blendFuncDestination"))});
    return true;
}

Texture* ParticleSystem::readTexture(const Dictionary& file, std::string_view folder) const {
    const String* name = file.get<String>("textureFileName");
    const String* data = file.get<String>("textureImageData");
    std::string path = std::string(folder) + (name ? name->get() : "");
    if (!data || data->get().empty()) return name ? TextureCache::shared().load(path) : nullptr;
    // The path serves as the cache's key even though the picture lies in the particle file, so a
    // second system from that file skips the unpacking.
    if (Texture* known = TextureCache::shared().get(path)) return known;
    auto image = Ref<Image>::adopt(new Image);
    return image->initWithData(unpacked(data->get()), path) ? TextureCache::shared().add(image, path)
                                                            : nullptr;
}

// The flag follows the texture, so a call to setOpacityModifyRGB() has to come after this one to
// last.
void ParticleSystem::setTexture(Texture* texture) {
    m_texture = texture;
    m_opacityModifiesColor = texture && texture->hasPremultipliedAlpha();
}

void ParticleSystem::setBlendAdditive(bool additive) {
    bool premultiplied = m_texture && m_texture->hasPremultipliedAlpha();
    setBlendFunction(additive        ? BlendFunction::additive()
                     : premultiplied ? BlendFunction::premultiplied()
                                     : BlendFunction::alpha());
}

void ParticleSystem::resetSystem() {
    m_active = true;
    m_elapsed = m_due = 0;
    m_particles.clear();
}

void ParticleSystem::onEnter() {
    Node::onEnter();
    scheduleUpdate(1);
}

void ParticleSystem::onExit() {
    unscheduleUpdate();
    Node::onExit();
}

// The result is in the world's coordinates for Free, in the parent's for Relative, and zero for
// Grouped, where particles simply move along. draw() picks its transform to match.
Point ParticleSystem::placeInWorld() const {
    if (m_positionType == Free) return convertToWorldSpace({});
    return m_positionType == Relative ? getPosition() : Point();
}

ParticleSystem::Particle ParticleSystem::newborn(Point birthplace) const {
    const ParticleSettings& s = m_settings;
    // The zeros matter: changes that are skipped below and the fields of the other mode stay at
    // rest.
    Particle p{};
    p.life = std::max(pick(s.life), 0.0f);
    // Keeps the rates below finite for a particle with no life span.
    const float lifeLeft = std::max(p.life, 0.001f);
    p.birthplace = birthplace;
    p.position = {s.sourcePosition.value.x + s.sourcePosition.variance.x * either(),
                  s.sourcePosition.value.y + s.sourcePosition.variance.y * either()};
    p.color = pick(s.startColor);
    p.colorChange = (pick(s.endColor) - p.color) / lifeLeft;
    p.size = std::max(pick(s.startSize), 0.0f);
    // With kAsAtStart the change stays 0. Otherwise a size going from 10 to 30 over 4 seconds
    // grows by 5 a second.
    if (s.endSize.value != ParticleSettings::kAsAtStart)
        p.sizeChange = (std::max(pick(s.endSize), 0.0f) - p.size) / lifeLeft;
    p.spin = pick(s.startSpin);
    p.spinChange = (pick(s.endSpin) - p.spin) / lifeLeft;
    // The direction of flight under Gravity, the starting place on the circle under Radius.
    p.angle = pick(s.angle) * kRadians;
    if (s.mode == ParticleSettings::Gravity) {
        p.velocity = Point{std::cos(p.angle), std::sin(p.angle)} * pick(s.speed);
        p.radialAcceleration = pick(s.radialAcceleration);
        p.tangentialAcceleration = pick(s.tangentialAcceleration);
    } else {
        p.radius = pick(s.startRadius);
        if (s.endRadius.value != ParticleSettings::kAsAtStart)
            p.radiusChange = (pick(s.endRadius) - p.radius) / lifeLeft;
        p.turn = pick(s.rotatePerSecond) * kRadians;
    }
    return p;
}

void ParticleSystem::move(Particle& p, float seconds) const {
    if (m_settings.mode == ParticleSettings::Gravity) {
        // Positions are relative to the birthplace. A particle right at that point has no outward
        // direction, so gravity alone pulls it.
        float distance = p.position.length();
        Point outward = distance > 0 ? p.position * (1 / distance) : Point();
        Point along{-outward.y, outward.x};
        Point pull = outward * p.radialAcceleration + along * p.tangentialAcceleration + m_settings.gravity;
        // The velocity changes first and the new one moves the particle: from rest, a pull of -100
        // over 0.1 seconds gives -10 and a step of -1.
        p.velocity = p.velocity + pull * seconds;
        p.position = p.position + p.velocity * seconds;
    } else {
        p.angle += p.turn * seconds;
        p.radius += p.radiusChange * seconds;
        // The place is worked out afresh from angle and radius rather than added to. Angle 0 lies
        // to the left of the source.
        p.position = Point{-std::cos(p.angle), -std::sin(p.angle)} * p.radius;
    }
    p.color += p.colorChange * seconds;
    p.size = std::max(p.size + p.sizeChange * seconds, 0.0f);
    p.spin += p.spinChange * seconds;
}

void ParticleSystem::update(float seconds) {
    if (m_active && m_settings.emissionRate > 0) {
        // Fractions of a birth carry over: 50 a second at 60 frames adds about 0.83 a frame, so
        // the second frame reaches 1.67, bears one and keeps 0.67.
        m_due += seconds * m_settings.emissionRate;
        Point birthplace = placeInWorld();
        for (; m_due >= 1 && m_particles.size() < m_settings.totalParticles; --m_due)
            m_particles.push_back(newborn(birthplace));
        // What found no place is not made up for later.
        m_due = std::min(m_due, 1.0f);
    }
    m_elapsed += seconds;
    // The end of the duration stops births only; particles that live already go on to their own
    // end.
    if (m_settings.duration != ParticleSettings::kForever && m_elapsed > m_settings.duration)
        m_active = false;

    for (size_t i = 0; i < m_particles.size();) {
        Particle& particle = m_particles[i];
        particle.life -= seconds;
        if (particle.life > 0) {
            move(particle, seconds);
            ++i;
        } else {
            // The last particle fills the gap, which spares moving the rest but does not keep
            // their order. The index stays, so the one moved here gets its turn in this pass too.
            particle = m_particles.back();
            m_particles.pop_back();
        }
    }
    // Comes last, so that nothing here uses the object after its parent has let go of it.
    if (m_autoRemove && !m_active && m_particles.empty()) removeFromParent();
}

void ParticleSystem::draw() {
    if (m_particles.empty()) return;
    // Where the system was when a particle was born, seen from where it is now.
    AffineTransform toNode;
    if (m_positionType == Free) toNode = worldToNodeTransform();
    if (m_positionType == Relative) toNode = parentToNodeTransform();
    const Point here = m_positionType == Grouped ? Point() : toNode.apply(placeInWorld());

    // Colours multiplied with their alpha already must not be multiplied again.
    BlendFunction blend = m_batchNode ? m_batchNode->getBlendFunction() : getBlendFunction();
    bool multiply = m_opacityModifiesColor;
    if (multiply && blend.source == BlendFunction::alpha().source)
        blend.source = BlendFunction::premultiplied().source;

    m_quads.resize(m_particles.size());
    for (size_t i = 0; i < m_particles.size(); ++i) {
        const Particle& p = m_particles[i];
        Point center = p.position;
        // In an unturned, unscaled node, a particle born at x = 100 while the system now stands at
        // 110 is drawn 10 further left, and so seems to stay where it was.
        if (m_positionType != Grouped) center = center + toNode.apply(p.birthplace) - here;
        float turn = -p.spin * kRadians, half = p.size / 2;
        // Half a side along the turned picture, and the same turned by a quarter. At size 20
        // without spin they are (10, 0) and (0, 10), which puts the top left corner at (-10, 10)
        // from the centre.
        Point x = Point{std::cos(turn), std::sin(turn)} * half, y{-x.y, x.x};
        auto corner = [&](Point place) { return Vector3{place.x, place.y, 0}; };
        Quad& quad = m_quads[i];
        quad.topLeft.position = corner(center - x + y);
        quad.bottomLeft.position = corner(center - x - y);
        quad.topRight.position = corner(center + x + y);
        quad.bottomRight.position = corner(center + x - y);
        quad.setTexture(m_textureUnits);
        // Colours may have drifted out of range, as move() does not hold them. With multiply set,
        // full red at alpha 0.5 is written as 127, otherwise as 255.
        float alpha = std::clamp(p.color[3], 0.0f, 1.0f), strength = 255 * (multiply ? alpha : 1);
        auto part = [&](int k) { return uint8_t(std::clamp(p.color[k], 0.0f, 1.0f) * strength); };
        quad.setColor({part(0), part(1), part(2), uint8_t(alpha * 255)});
    }
    ShaderProgram* program = m_batchNode ? m_batchNode->getShaderProgram() : getShaderProgram();
    Renderer::shared().draw(m_quads.data(), m_quads.size(), m_texture, blend, program);
}

// Without a texture the units go back to the whole. setTexture() alone leaves them as they are, so
// a part chosen earlier would apply to the next texture.
void ParticleQuad::setTextureWithRect(Texture* texture, const Rect& rect) {
    setTexture(texture);
    m_textureUnits = texture ? texture->toUnits(rect) : Rect(0, 0, 1, 1);
}

}  // namespace eng
