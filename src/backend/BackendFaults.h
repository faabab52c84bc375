#pragma once

#include "backend/BackendReply.h"

// A developer's switch that spoils single requests. They are numbered from 1, beginning with the
// next one that is sent. Closing the backend forgets what has not happened yet.
namespace game::BackendFaults {

void Fail(int number, eFailure failure);  // it never reaches the service
void Delay(int number, double seconds);   // it is carried out, and answered so much later
void LoseAnswer(int number);              // it is carried out, and times out
void Clear();                             // no request to come is spoiled any more

int RequestCount();  // since the backend was opened

}  // namespace game::BackendFaults
