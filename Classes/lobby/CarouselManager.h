#pragma once

#include <map>
#include <memory>
#include <string>

class Node;
class Sprite;
class Text;
class Widget;

// A friend's place in the carousel: a portrait cut to the shape of its frame, and a name.
class CarouselSeat {
public:
    CarouselSeat(const std::shared_ptr<Widget>& button, const std::shared_ptr<Sprite>& placeholder);

    void setName(const std::string& name);
    void setPicture(const std::shared_ptr<Sprite>& picture); // Null changes nothing.

private:
    std::shared_ptr<Node> m_clip;
    std::shared_ptr<Sprite> m_stencil;
    std::shared_ptr<Text> m_name; // Null when the layout has none.
};

// The friends carousel of the HUD. Has no seats until a HUD brings them.
class CarouselManager {
public:
    static CarouselManager* getInstance();

    bool loadCarouselSeats(const std::shared_ptr<Node>& hud); // False at the first of the six that is missing.
    bool loadCarouselSeat(int index, const std::shared_ptr<Node>& parent);
    std::shared_ptr<CarouselSeat> getSeat(int index) const; // Null when there is none.
    void removeSeat(int index) { m_seats.erase(index); }

private:
    std::map<int, std::shared_ptr<CarouselSeat>> m_seats;
};
