#include "engine/Layout.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <utility>

#include "engine/BitmapText.h"
#include "engine/Button.h"
#include "engine/JsonFile.h"
#include "engine/LayoutRoot.h"
#include "engine/Panel.h"
#include "engine/Particles.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/TextField.h"

namespace {
using rapidjson::Value;
constexpr float kFontSize = 32;
constexpr int kLastFrame = 1'000'000; // Nine hours.

struct Loader {
    JsonFile& file;
    std::vector<LayoutRoot::Track> tracks {};

    std::shared_ptr<Node> element(const Value& value);
    void addChildren(Node& parent, const Value& list);
    void readKeys(const std::shared_ptr<Node>& node, const Value& value);

    // Answer a default when the element has no such key.
    std::string text(const Value& element, const char* key);
    float number(const Value& element, const char* key, float otherwise);
    Size size(const Value& element);
    std::array<std::string, 3> images(const Value& element, rapidjson::SizeType most);
};

std::string Loader::text(const Value& element, const char* key)
{
    const Value* value = file.member(element, key);
    return value ? file.text(*value) : "";
}

float Loader::number(const Value& element, const char* key, float otherwise)
{
    const Value* value = file.member(element, key);
    return value ? file.number(*value) : otherwise;
}

Size Loader::size(const Value& element)
{
    const Value* value = file.member(element, "size");
    const Vec2 pair = value ? file.pair(*value) : Vec2 {};
    return {pair.x, pair.y};
}

std::array<std::string, 3> Loader::images(const Value& element, rapidjson::SizeType most)
{
    std::array<std::string, 3> names;
    const Value* list = file.member(element, "images");
    if (!list || !file.isArray(*list))
        return names;
    if (list->Size() > most)
        file.reject(*list, "too many pictures");
    for (rapidjson::SizeType i = 0; i < std::min(list->Size(), most); ++i)
        names[i] = file.text((*list)[i]);
    return names;
}

// The kinds of element, as bits: each property is for some of them.
enum Kind : unsigned {
    kNode = 1 << 0,
    kSprite = 1 << 1,
    kText = 1 << 2,
    kBitmapText = 1 << 3,
    kButton = 1 << 4,
    kField = 1 << 5,
    kPanel = 1 << 6,
    kSlider = 1 << 7,
    kScroll = 1 << 8,
    kParticles = 1 << 9,
    kLayout = 1 << 10,
    kAny = (1 << 11) - 1,
    kWidgets = kButton | kField | kPanel | kSlider | kScroll,
    kWritten = kText | kBitmapText | kField,
};

struct KindRow {
    const char* type;
    Kind kind;
    // Null when a file that it shows can't be had; its own log line has told.
    std::shared_ptr<Node> (*make)(Loader&, const Value&);
};

constexpr KindRow kKinds[] = {
    {"node", kNode, [](Loader&, const Value&) { return Node::create(); }},
    {"sprite", kSprite,
        [](Loader& loader, const Value& element) -> std::shared_ptr<Node> {
            const std::string image = loader.text(element, "image");
            const auto sprite = image.empty() ? nullptr : Sprite::create(image);
            return sprite ? sprite : Sprite::createBlank();
        }},
    {"text", kText,
        [](Loader& loader, const Value& element) -> std::shared_ptr<Node> {
            return Text::create(loader.text(element, "text"), loader.text(element, "font"),
                loader.number(element, "fontSize", kFontSize));
        }},
    {"bitmapText", kBitmapText,
        [](Loader& loader, const Value& element) -> std::shared_ptr<Node> {
            return BitmapText::create(loader.text(element, "text"), loader.text(element, "font"),
                loader.number(element, "fontSize", BitmapText::kSize));
        }},
    {"button", kButton,
        [](Loader& loader, const Value& element) -> std::shared_ptr<Node> {
            const auto [normal, pressed, disabled] = loader.images(element, 3);
            const auto button = normal.empty() ? nullptr : Button::create(normal, pressed, disabled);
            return button ? button : Button::create();
        }},
    {"field", kField,
        [](Loader& loader, const Value& element) -> std::shared_ptr<Node> {
            return TextField::create(loader.text(element, "text"), loader.text(element, "font"),
                loader.number(element, "fontSize", kFontSize));
        }},
    {"panel", kPanel,
        [](Loader& loader, const Value& element) -> std::shared_ptr<Node> {
            return Panel::create(loader.size(element));
        }},
    {"slider", kSlider,
        [](Loader& loader, const Value& element) -> std::shared_ptr<Node> {
            const auto [bar, knob, none] = loader.images(element, 2);
            return Slider::create(bar, knob);
        }},
    {"scroll", kScroll,
        [](Loader& loader, const Value& element) -> std::shared_ptr<Node> {
            const std::string direction = loader.text(element, "direction");
            if (!direction.empty() && direction != "horizontal" && direction != "vertical")
                loader.file.reject(*loader.file.member(element, "direction"), "horizontal or vertical is wanted");
            return ScrollView::create(loader.size(element),
                direction == "horizontal" ? ScrollDirection::Horizontal : ScrollDirection::Vertical);
        }},
    {"particles", kParticles,
        [](Loader& loader, const Value& element) -> std::shared_ptr<Node> {
            return Particles::create(loader.text(element, "file"));
        }},
    {"layout", kLayout, [](Loader& loader, const Value& element) { return loadLayout(loader.text(element, "file")); }},
};

template <class Type> Type& as(Node& node) { return static_cast<Type&>(node); }

void setColor(Node& node, Color3 color)
{
    // A text keeps its own colour when the game colours the node.
    if (auto* text = dynamic_cast<Text*>(&node))
        text->setTextColor({color.r, color.g, color.b, 255});
    else if (auto* field = dynamic_cast<TextField*>(&node))
        field->setTextColor({color.r, color.g, color.b, 255});
    else
        node.setColor(color);
}

void setAlign(Loader& loader, Node& node, const Value& value)
{
    constexpr std::pair<const char*, TextAlign> kNames[]
        = {{"left", TextAlign::Left}, {"centre", TextAlign::Center}, {"right", TextAlign::Right}};
    const std::string name = loader.file.text(value);
    const auto* found = std::ranges::find(kNames, name, [](const auto& row) { return std::string(row.first); });
    if (found == std::end(kNames))
        return loader.file.reject(value, "left, centre or right is wanted");
    if (auto* text = dynamic_cast<Text*>(&node))
        text->setAlign(found->second);
    else if (auto* field = dynamic_cast<TextField*>(&node))
        field->setAlign(found->second);
    else
        as<BitmapText>(node).setAlign(found->second);
}

void setScale(Loader& loader, Node& node, const Value& value)
{
    const Vec2 scale = value.IsArray() ? loader.file.pair(value) : Vec2 {1, 1} * loader.file.number(value);
    node.setScale(scale.x, scale.y);
}

uint8_t opacityOf(JsonFile& file, const Value& value)
{
    const float opacity = file.number(value);
    if (opacity < 0 || opacity > 255)
        file.reject(value, "0 to 255 is wanted");
    return static_cast<uint8_t>(std::clamp(opacity, 0.f, 255.f));
}

struct PropertyRow {
    const char* key;
    unsigned kinds;
    void (*apply)(Loader&, Node&, const Value&);
};

void takenAtMaking(Loader&, Node&, const Value&) { }

// Applied in this order, whatever the file's: the inner size follows the size.
constexpr PropertyRow kProperties[] = {
    {"type", kAny, takenAtMaking},
    {"image", kSprite, takenAtMaking},
    {"images", kButton | kSlider, takenAtMaking},
    {"text", kWritten, takenAtMaking},
    {"font", kWritten, takenAtMaking},
    {"fontSize", kWritten, takenAtMaking},
    {"direction", kScroll, takenAtMaking},
    {"file", kParticles | kLayout, takenAtMaking},
    {"z", kAny, takenAtMaking},
    {"name", kAny, [](Loader& loader, Node& node, const Value& value) { node.setName(loader.file.text(value)); }},
    {"tag", kAny, [](Loader& loader, Node& node, const Value& value) { node.setTag(loader.file.integer(value)); }},
    {"size", kAny,
        [](Loader& loader, Node& node, const Value& value) {
            const Vec2 size = loader.file.pair(value);
            node.setContentSize({size.x, size.y});
        }},
    {"anchor", kAny, [](Loader& loader, Node& node, const Value& value) { node.setAnchor(loader.file.pair(value)); }},
    {"position", kAny,
        [](Loader& loader, Node& node, const Value& value) { node.setPosition(loader.file.pair(value)); }},
    {"scale", kAny, setScale},
    {"rotation", kAny,
        [](Loader& loader, Node& node, const Value& value) { node.setRotation(loader.file.number(value)); }},
    {"opacity", kAny,
        [](Loader& loader, Node& node, const Value& value) { node.setOpacity(opacityOf(loader.file, value)); }},
    {"colour", kAny, [](Loader& loader, Node& node, const Value& value) { setColor(node, loader.file.color3(value)); }},
    {"visible", kAny,
        [](Loader& loader, Node& node, const Value& value) { node.setVisible(loader.file.boolean(value)); }},
    {"align", kWritten, setAlign},
    {"shadow", kText,
        [](Loader& loader, Node& node, const Value& value) { as<Text>(node).setShadow(loader.file.color4(value)); }},
    {"touch", kWidgets,
        [](Loader& loader, Node& node, const Value& value) {
            as<Widget>(node).setTouchEnabled(loader.file.boolean(value));
        }},
    {"swallow", kWidgets,
        [](Loader& loader, Node& node, const Value& value) {
            as<Widget>(node).setSwallowing(loader.file.boolean(value));
        }},
    {"enabled", kWidgets,
        [](Loader& loader, Node& node, const Value& value) {
            as<Widget>(node).setEnabled(loader.file.boolean(value));
        }},
    {"percent", kSlider,
        [](Loader& loader, Node& node, const Value& value) {
            as<Slider>(node).setPercent(loader.file.integer(value));
        }},
    {"fill", kPanel | kScroll,
        [](Loader& loader, Node& node, const Value& value) { as<Panel>(node).setFill(loader.file.color4(value)); }},
    {"clip", kPanel | kScroll,
        [](Loader& loader, Node& node, const Value& value) {
            as<Panel>(node).setClipping(loader.file.boolean(value));
        }},
    {"inner", kScroll,
        [](Loader& loader, Node& node, const Value& value) {
            const Vec2 size = loader.file.pair(value);
            as<ScrollView>(node).setInnerSize({size.x, size.y});
            as<ScrollView>(node).jumpToTopLeft();
        }},
    {"children", kAny, [](Loader& loader, Node& node, const Value& value) { loader.addChildren(node, value); }},
    {"keys", kAny,
        [](Loader& loader, Node& node, const Value& value) {
            loader.readKeys(std::static_pointer_cast<Node>(node.shared_from_this()), value);
        }},
};

std::shared_ptr<Node> Loader::element(const Value& value)
{
    if (!file.isObject(value))
        return nullptr;
    const std::string type = text(value, "type");
    const auto* row = std::ranges::find(kKinds, type, [](const KindRow& kind) { return std::string_view(kind.type); });
    if (row == std::end(kKinds)) {
        file.reject(value, "no kind of element \"" + type + "\"");
        return nullptr;
    }
    for (const auto& member : value.GetObject()) {
        const bool isKnown = std::ranges::any_of(kProperties, [&](const PropertyRow& property) {
            return (property.kinds & row->kind) && std::strcmp(property.key, member.name.GetString()) == 0;
        });
        if (!isKnown)
            file.reject(member.name, "unknown key for a " + type);
    }
    if (file.hasFailed())
        return nullptr;
    const auto node = row->make(*this, value);
    for (const auto& property : kProperties) {
        const Value* found = node ? file.member(value, property.key) : nullptr;
        if (found)
            property.apply(*this, *node, *found);
    }
    return node;
}

void Loader::addChildren(Node& parent, const Value& list)
{
    if (!file.isArray(list))
        return;
    for (const Value& value : list.GetArray()) {
        const auto child = element(value);
        if (file.hasFailed())
            return;
        const Value* z = file.member(value, "z");
        if (child)
            parent.addChild(child, z ? file.integer(*z) : 0);
    }
}

std::array<float, 3> keyValues(JsonFile& file, LayoutRoot::Property property, const Value& value)
{
    switch (property) {
    case LayoutRoot::Property::Scale:
        if (!value.IsArray()) {
            const float scale = file.number(value);
            return {scale, scale, 0};
        }
        [[fallthrough]];
    case LayoutRoot::Property::Position: {
        const Vec2 pair = file.pair(value);
        return {pair.x, pair.y, 0};
    }
    case LayoutRoot::Property::Rotation: return {file.number(value), 0, 0};
    case LayoutRoot::Property::Opacity: return {static_cast<float>(opacityOf(file, value)), 0, 0};
    case LayoutRoot::Property::Color: {
        const Color3 color = file.color3(value);
        return {static_cast<float>(color.r), static_cast<float>(color.g), static_cast<float>(color.b)};
    }
    case LayoutRoot::Property::Visible: return {file.boolean(value) ? 1.f : 0.f, 0, 0};
    }
    return {};
}

void Loader::readKeys(const std::shared_ptr<Node>& node, const Value& value)
{
    using Property = LayoutRoot::Property;
    constexpr std::pair<const char*, Property> kAnimated[]
        = {{"position", Property::Position}, {"scale", Property::Scale}, {"rotation", Property::Rotation},
            {"opacity", Property::Opacity}, {"colour", Property::Color}, {"visible", Property::Visible}};
    file.rejectUnknownKeys(value, {"position", "scale", "rotation", "opacity", "colour", "visible"});
    for (const auto& [name, property] : kAnimated) {
        const Value* list = file.member(value, name);
        if (!list || !file.isArray(*list) || list->Empty())
            continue;
        LayoutRoot::Track track {.node = node, .property = property};
        for (const Value& key : list->GetArray()) {
            if (!key.IsArray() || key.Size() != 2)
                return file.reject(key, "a frame and a value are wanted");
            const int frame = file.integer(key[0]);
            if (std::clamp(frame, -kLastFrame, kLastFrame) != frame)
                return file.reject(key, "no animation is that long");
            if (!track.keys.empty() && frame <= track.keys.back().frame)
                return file.reject(key, "frames must rise");
            track.keys.push_back({.frame = frame, .values = keyValues(file, property, key[1])});
        }
        tracks.push_back(std::move(track));
    }
}
}

std::shared_ptr<Node> loadLayout(const std::string& name)
{
    static std::vector<std::string> loading; // Each holds the next.
    JsonFile file("layout", name);
    if (std::ranges::find(loading, file.path()) != loading.end())
        file.reject(file.root(), "holds itself");
    const auto root = LayoutRoot::create();
    Loader loader {.file = file};
    file.rejectUnknownKeys(file.root(), {"size", "nodes", "timeline"});
    if (!file.hasFailed())
        root->setContentSize(loader.size(file.root()));
    if (const Value* timeline = file.member(file.root(), "timeline")) {
        file.rejectUnknownKeys(*timeline, {"frames"});
        if (const Value* frames = file.member(*timeline, "frames"))
            file.integer(*frames);
    }
    loading.push_back(file.path());
    if (const Value* nodes = file.member(file.root(), "nodes"); nodes && !file.hasFailed())
        loader.addChildren(*root, *nodes);
    loading.pop_back();
    if (!file.finish())
        return nullptr;
    root->setTracks(std::move(loader.tracks));
    return root;
}
