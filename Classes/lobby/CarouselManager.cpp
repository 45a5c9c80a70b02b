#include "lobby/CarouselManager.h"

CarouselManager* CarouselManager::getInstance()
{
    static CarouselManager manager;
    return &manager;
}
