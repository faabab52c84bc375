#pragma once

// There are two days and two weeks on the server's clock: those of the calendar, which every local
// save checks, and those that begin at 05:00 (the week on Monday).
namespace game::KxUserData {

// Passes the day and week that have ended since the last save, then stamps the record.
void SaveCheck();
void DayPass();

// Runs the 05:00 resets that are due, and itself again at the next 05:00.
void Check5HourPass();

// Mails the gems of the VIP's daily gift when they are due.
void VipDailyGemCheck();
void CreateVipDailyGem(int count);

// Counts today on every attendance track that has not counted it yet.
void RefreshAttendanceCheck();

}  // namespace game::KxUserData
