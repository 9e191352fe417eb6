#pragma once

#include <compare>
#include <cstdint>
#include <string>

namespace game {

// A time as the clocks show it where the device is.
struct LocalTime {
    int year = 0;
    // Months and days count from 1.
    int month = 0;
    int day = 0;
    int hour = 0;
    int minute = 0;
    int second = 0;

    auto operator<=>(const LocalTime&) const = default;
};

// Dates and times as lists show them, in the language of the moment. Timestamps are milliseconds since 1970.
struct DateTimeFormatter {
    static LocalTime FromUnixMilliseconds(int64_t milliseconds);
    static int64_t NowUnixSeconds();
    static int64_t NowUnixMilliseconds();

    // From 1 for January. Another number is logged, and is "Unkown".
    static std::string MonthName(int month);
    // The first three characters of a month's name.
    static std::string ShortMonthName(int month);

    static bool IsSameDay(const LocalTime& a, const LocalTime& b);

    // 9:05
    static std::string FormatTime(const LocalTime& time);
    // The heading of a day: the word for today, or 5 March 2021.
    static std::string FormatDay(const LocalTime& time, int64_t now = NowUnixMilliseconds());
    // A row of a list: 9:05 from today on, the word for yesterday, 5 Mar in this year, else 5 Mar 2020.
    static std::string FormatDate(int64_t milliseconds, int64_t now = NowUnixMilliseconds());
};

}  // namespace game
