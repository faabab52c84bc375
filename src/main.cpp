/*
 * Runs the game in the engine, leaving the program's name out of the arguments.
 */
#include "engine/app/App.h"
#include "game/LongNap.h"

int main(int count, const char** words) {
    game::LongNap game;
    return engine::RunApp({words + 1, words + count}, game);
}
