#include "engine/object/Scene.h"

int main() {
    engine::Scene::RunFrame(1.0 / 60);
    return 0;
}
