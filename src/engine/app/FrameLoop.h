#pragma once

// The game advances in frames of equal length, however often it is drawn. The loops end when the
// application quits.
namespace engine::FrameLoop {

void RunFrame();

// As many frames as real time asks for, but no more than six for a picture.
void RunInWindow();
// These two run scripts as well: in a window, and without one as fast as it can or at the pace of
// real time.
void RunWatched();
void RunUnseen(bool keepsPace);

// What the device does when the game goes to the background or comes back.
void SetPaused(bool isPaused);
void Sleep(double seconds);  // both, with the clocks moved on in between

}  // namespace engine::FrameLoop
