#pragma once

#include <memory>
#include <string>

class Sprite;

// A friend's place in the carousel of the lobby.
class CarouselSeat {
public:
    void setName(const std::string& name) { m_name = name; }
    void setPicture(const std::shared_ptr<Sprite>& picture) { m_picture = picture; }

private:
    std::string m_name;
    std::shared_ptr<Sprite> m_picture;
};

// The friends carousel. Has no seats until a HUD brings them.
class CarouselManager {
public:
    static CarouselManager* getInstance();
    std::shared_ptr<CarouselSeat> getSeat(int) const { return nullptr; }
};
