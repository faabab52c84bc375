#pragma once

#include "Prelude.h"
#include "engine/data/Enum.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Widgets.h"

namespace game {

ENUM(eAnimType, None, One, Loop);  // only `One` ends

struct SimpleUIAnimationData {
    std::vector<std::string> Sprites;
    eAnimType Type = eAnimType::Loop;
    float AnimDelay = 0.25F;
};

// Shows a list of pictures one after the other, in real time.
class FramePlayer : public Component {
public:
    DESCRIBE(FramePlayer);

    // Starts nothing while the object is hidden. On an image the factor scales the pictures' size.
    void Play(std::optional<float> factor = {});
    void Stop();
    // Also after the end of `One`, until it is stopped.
    bool IsPlaying() const { return _run != 0; }

    void ChangeAniType(eAnimType type) { _animType = type; }
    FramePlayer& OnComplete(std::function<void()> action);  // once; hiding forgets it

private:
    FIELD(std::vector<std::string>, _sprites);
    FIELD(float, _animDelay) = 0.25F;
    FIELD(float, _cycleDelay) = 0;  // more time on the first picture between two rounds
    FIELD(eAnimType, _animType) = eAnimType::None;
    FIELD(bool, _isPlayEnable) = false;
    FIELD(bool, _isAutoDisable) = false;

    virtual void ShowFrame(const std::string& picture, std::optional<float> factor) = 0;
    void OnEnable() override;
    void OnDisable() override;
    Routine Run(std::optional<float> factor);

    int _run = 0;
    std::function<void()> _onComplete;
};

// In the world.
class SimpleAnimation : public FramePlayer {
public:
    DESCRIBE(SimpleAnimation, FramePlayer);

private:
    FIELD(Ref<Sprite>, _imgComponent);

    void ShowFrame(const std::string& picture, std::optional<float> factor) override;
};

// On a screen.
class SimpleUIAnimation : public FramePlayer {
public:
    DESCRIBE(SimpleUIAnimation, FramePlayer);

    Image& GetImage() const { return *_imgComponent; }

private:
    FIELD(Ref<Image>, _imgComponent);

    void ShowFrame(const std::string& picture, std::optional<float> factor) override;
};

}  // namespace game
