#pragma once

#include <string>

// Where files are on this device.
namespace engine::Folders {

// What the game ships with: "atlas.txt", "tables", "texts", "templates" and the baked files.
const std::string& Assets();

// The player's files; "" until `OpenData`, as in tests.
const std::string& Data();
std::string UsualData();
// Makes the folder if need be and keeps other processes of the game out of it. Throws a sentence
// for the player if it cannot.
void OpenData(const std::string& folder);
// Gives the folder another name beside it, if it is there.
void SetAside(const std::string& folder);

}  // namespace engine::Folders
