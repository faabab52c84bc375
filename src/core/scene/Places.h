#pragma once

#include "Prelude.h"

// Angles and places on the field. Angles are degrees from 0 to 360, and 0 points up.
namespace game::Utils {

enum class AXIS { X_AND_Y, X_AND_Z };

float GetNormalizedAngle(float angle);  // 360 stays 360; what is no number gives 0

// The turn that makes something at `from` point to `to`, less `addRotate`.
float GetZangleFromTwoPosition(Vector3 from, Vector3 to, float addRotate = 0);
float GetYangleFromTwoPosition(Vector3 from, Vector3 to);  // in the plane of x and z
float GetAngleFromTwoPosition(Vector3 from, Vector3 to, AXIS axisMove);

// At least the minimum away on both axes at once, so in one of four corners: around the origin at
// depth 1, or around an object.
Vector3 GetRandomPos(float minRangeX, float rangeX, float minRangeY, float rangeY);
Vector3 GetRandomPos(const GameObject& middle, float minRangeX, float rangeX, float minRangeY,
                     float rangeY);

// Anywhere in a rectangle or a square around an object.
Vector3 GetRandomPos(const GameObject& middle, float rangeX, float rangeY);
Vector3 GetRandomPos(const GameObject& middle, float range);

}  // namespace game::Utils
