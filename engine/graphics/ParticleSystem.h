#pragma once

#include <string_view>
#include <vector>

#include "core/Dictionary.h"
#include "graphics/Blended.h"
#include "graphics/Matrix.h"
#include "graphics/SpriteBatchNode.h"
#include "graphics/SpriteFrame.h"

namespace eng {

/// A value of which each particle gets its own, up to `variance` above or below.
template <class T>
struct Varying {
    T value{}, variance{};
};

/// How particles are born and move. Angles are degrees, lengths design points, times seconds.
struct ParticleSettings {
    static constexpr float kForever = -1;
    /// For a size or radius at the end: the same as at the start.
    static constexpr float kAsAtStart = -1;

    float duration = kForever;
    float emissionRate = 0;
    unsigned totalParticles = 0;
    Varying<float> life, angle;
    Varying<Point> sourcePosition;
    Varying<float> startSize, endSize{kAsAtStart, 0}, startSpin, endSpin;
    Varying<Color4> startColor{{}, {0, 0, 0, 0}}, endColor{{}, {0, 0, 0, 0}};

    enum Mode { Gravity, Radius } mode = Gravity;
    // They fly off and are pulled.
    Point gravity;
    Varying<float> speed, radialAcceleration, tangentialAcceleration;
    // They circle around the source.
    Varying<float> startRadius, endRadius, rotatePerSecond;
};

/// Many small pictures that are born, move and die.
class ParticleSystem : public Node, public Blended {
public:
    /// What particles that live already stay with when the system moves: the world, the system's parent, or
    /// the system itself.
    enum PositionType { Free, Relative, Grouped };

    static ParticleSystem* create() { return eng::create<ParticleSystem>(); }
    /// Null when the file cannot be read.
    static ParticleSystem* create(std::string_view file) {
        return eng::create<ParticleSystem>(&ParticleSystem::initWithFile, file);
    }
    bool init() override;
    bool initWithFile(std::string_view file);

    ParticleSettings& settings() { return m_settings; }
    const ParticleSettings& settings() const { return m_settings; }

    Texture* getTexture() const { return m_texture; }
    void setTexture(Texture* texture);
    PositionType getPositionType() const { return m_positionType; }
    void setPositionType(PositionType type) { m_positionType = type; }
    /// Adds the colours up, so that many particles glow.
    bool isBlendAdditive() const { return getBlendFunction() == BlendFunction::additive(); }
    void setBlendAdditive(bool additive);
    bool isOpacityModifyRGB() const { return m_opacityModifiesColor; }
    void setOpacityModifyRGB(bool modify) { m_opacityModifiesColor = modify; }
    /// When there is one, its program and blend function are used.
    SpriteBatchNode* getBatchNode() const { return m_batchNode; }
    void setBatchNode(SpriteBatchNode* node) { m_batchNode = node; }
    bool isAutoRemoveOnFinish() const { return m_autoRemove; }
    void setAutoRemoveOnFinish(bool remove) { m_autoRemove = remove; }

    /// While it is active, particles are born.
    bool isActive() const { return m_active; }
    void stopSystem() { m_active = false; }
    void resetSystem();
    size_t getParticleCount() const { return m_particles.size(); }

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;
    void draw() override;

protected:
    /// The part of the texture that is shown, from 0 to 1 along its sides.
    Rect m_textureUnits{0, 0, 1, 1};

private:
    struct Particle {
        Point position, birthplace;
        Matrix::Column color, colorChange;
        float size, sizeChange, spin, spinChange, life;
        Point velocity;
        float radialAcceleration, tangentialAcceleration;
        float angle, turn, radius, radiusChange;
    };
    bool readFile(const Dictionary& file, std::string_view folder);
    Texture* readTexture(const Dictionary& file, std::string_view folder) const;
    Particle newborn(Point birthplace) const;
    void move(Particle& particle, float seconds) const;
    Point placeInWorld() const;

    ParticleSettings m_settings;
    Ref<Texture> m_texture;
    Ref<SpriteBatchNode> m_batchNode;
    PositionType m_positionType = Free;
    bool m_opacityModifiesColor = false;
    bool m_autoRemove = false;
    bool m_active = true;
    float m_elapsed = 0, m_due = 0;
    std::vector<Particle> m_particles;
    std::vector<Quad> m_quads;
};

/// The form that can show a part of a texture.
class ParticleQuad : public ParticleSystem {
public:
    static ParticleQuad* create() { return eng::create<ParticleQuad>(); }
    static ParticleQuad* create(std::string_view file) {
        return eng::create<ParticleQuad>(&ParticleQuad::initWithFile, file);
    }
    void setTextureWithRect(Texture* texture, const Rect& rect);
    void setSpriteFrame(SpriteFrame* frame) {
        if (frame) setTextureWithRect(frame->getTexture(), frame->getRect());
    }
};

}  // namespace eng
