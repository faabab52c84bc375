#pragma once

namespace engine {

class DrawList;

// Lays out what has changed and adds all canvases, from back to front. The display calls it.
void DrawCanvases(DrawList& out);

}  // namespace engine
