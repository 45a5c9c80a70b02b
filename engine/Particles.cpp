#include "engine/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

#include "engine/JsonFile.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"

namespace {
constexpr float kShortestLife = 0.01f;
constexpr int kMostLiving = 10'000; // No device draws more in time.

// Of its own: a cloud must not use up the draws of the game.
float drawn(Particles::Range range)
{
    static std::minstd_rand source;
    return range.mean + range.variance * std::uniform_real_distribution<float>(-1, 1)(source);
}

Particles::Range readRange(JsonFile& file, const char* key, Particles::Range otherwise)
{
    const auto* value = file.member(file.root(), key);
    if (!value)
        return otherwise;
    if (value->IsNumber())
        return {file.number(*value), 0};
    const Vec2 pair = file.pair(*value);
    return {pair.x, pair.y};
}

Color4 mixed(Color4 start, Color4 end, float share)
{
    const auto part = [share](uint8_t from, uint8_t to) {
        return static_cast<uint8_t>(std::lround(static_cast<float>(from) + (static_cast<float>(to) - from) * share));
    };
    return {part(start.r, end.r), part(start.g, end.g), part(start.b, end.b), part(start.a, end.a)};
}

Vec2 turned(const Affine& map, Vec2 direction) { return map.apply(direction) - Vec2 {map.tx, map.ty}; }
}

std::shared_ptr<Particles> Particles::create(const std::string& file) { return initialised(new Particles(file)); }

bool Particles::init()
{
    if (!Node::init() || !readSettings())
        return false;
    scheduleUpdate();
    return true;
}

bool Particles::readSettings()
{
    JsonFile file("particles", m_file);
    file.rejectUnknownKeys(file.root(),
        {"image", "total", "rate", "duration", "life", "speed", "angle", "size", "endSize", "gravity", "startColour",
            "endColour", "additive"});
    const auto read = [&file](const char* key, auto take) {
        if (const auto* value = file.member(file.root(), key))
            take(*value);
    };
    std::string image;
    read("image", [&](const auto& value) { image = file.text(value); });
    read("total", [&](const auto& value) {
        m_settings.total = file.integer(value);
        if (m_settings.total > kMostLiving)
            file.reject(value, "10000 are the most");
    });
    read("rate", [&](const auto& value) { m_settings.rate = file.number(value); });
    read("duration", [&](const auto& value) { m_settings.duration = file.number(value); });
    read("gravity", [&](const auto& value) { m_settings.gravity = file.pair(value); });
    read("startColour", [&](const auto& value) { m_settings.startColor = file.color4(value); });
    m_settings.endColor = m_settings.startColor;
    read("endColour", [&](const auto& value) { m_settings.endColor = file.color4(value); });
    read("additive", [&](const auto& value) { m_settings.isAdditive = file.boolean(value); });
    m_settings.life = readRange(file, "life", m_settings.life);
    m_settings.speed = readRange(file, "speed", m_settings.speed);
    m_settings.angle = readRange(file, "angle", m_settings.angle);
    m_settings.startSize = readRange(file, "size", {32, 0});
    m_settings.endSize = readRange(file, "endSize", m_settings.startSize);
    if (!file.finish())
        return false;
    const auto picture = Sprite::create(image);
    if (picture)
        m_frame = picture->frame();
    return picture != nullptr;
}

void Particles::stop() { m_isEmitting = false; }

void Particles::restart()
{
    m_living.clear();
    m_elapsed = 0;
    m_due = 0;
    m_isEmitting = true;
}

void Particles::update(float seconds)
{
    const Affine toWorld = m_positionType == PositionType::Free ? this->toWorld() : Affine {};
    age(seconds, turned(toWorld, m_settings.gravity));
    if (!m_isEmitting) {
        if (m_isRemovedAtEnd && m_living.empty())
            removeFromParent();
        return;
    }
    m_due += m_settings.rate * seconds;
    while (m_due >= 1 && livingCount() < m_settings.total) {
        emit(toWorld);
        --m_due;
    }
    m_due = std::min(m_due, 1.f); // What found no room is not owed later.
    m_elapsed += seconds;
    if (m_settings.duration >= 0 && m_elapsed >= m_settings.duration)
        stop();
}

void Particles::age(float seconds, Vec2 gravity)
{
    std::erase_if(m_living, [seconds](Particle& particle) { return (particle.age += seconds) >= particle.life; });
    for (auto& particle : m_living) {
        particle.speed = particle.speed + gravity * seconds;
        particle.position = particle.position + particle.speed * seconds;
    }
}

void Particles::emit(const Affine& toWorld)
{
    const float angle = drawn(m_settings.angle) * std::numbers::pi_v<float> / 180;
    const Vec2 speed = Vec2 {std::cos(angle), std::sin(angle)} * drawn(m_settings.speed);
    const float scale = std::sqrt(std::abs(toWorld.a * toWorld.d - toWorld.b * toWorld.c));
    m_living.push_back({
        .position = {toWorld.tx, toWorld.ty},
        .speed = turned(toWorld, speed),
        .life = std::max(drawn(m_settings.life), kShortestLife),
        .startSize = std::max(drawn(m_settings.startSize), 0.f) * scale,
        .endSize = std::max(drawn(m_settings.endSize), 0.f) * scale,
    });
}

void Particles::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    const Size picture = m_frame.rect.size;
    if (!m_frame.texture || picture.width <= 0)
        return;
    const Affine place = m_positionType == PositionType::Free ? Affine {} : toWorld;
    const Blend blend {
        BlendFactor::SourceAlpha, m_settings.isAdditive ? BlendFactor::One : BlendFactor::OneMinusSourceAlpha};
    for (const auto& particle : m_living) {
        const float share = particle.age / particle.life;
        const float width = particle.startSize + (particle.endSize - particle.startSize) * share;
        const float height = width * picture.height / picture.width;
        const Rect target {particle.position - Vec2 {width / 2, height / 2}, {width, height}};
        const Color4 color = mixed(m_settings.startColor, m_settings.endColor, share).times(tint);
        renderer.drawTexture(*m_frame.texture, m_frame.rect, target, place, color, blend);
    }
}
