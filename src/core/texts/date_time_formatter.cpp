#include "core/texts/date_time_formatter.h"

#include <ctime>

#include "backend/services/unix_time.h"
#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "core/texts/text_utils.h"
#include "engine/text/utf.h"

namespace game {

static LocalTime FromTm(const std::tm& time) {
    return {time.tm_year + 1900, time.tm_mon + 1, time.tm_mday, time.tm_hour, time.tm_min, time.tm_sec};
}

static LocalTime DayBefore(const LocalTime& time) {
    std::tm day{};
    day.tm_year = time.year - 1900;
    day.tm_mon = time.month - 1;
    day.tm_mday = time.day - 1;
    // At noon no change of the clocks leads to another day.
    day.tm_hour = 12;
    day.tm_isdst = -1;
    std::mktime(&day);
    return FromTm(day);
}

LocalTime DateTimeFormatter::FromUnixMilliseconds(int64_t milliseconds) {
    const std::time_t seconds = std::time_t(milliseconds / 1000);
    std::tm time{};
    localtime_r(&seconds, &time);
    return FromTm(time);
}

int64_t DateTimeFormatter::NowUnixMilliseconds() {
    return UnixMilliseconds();
}

int64_t DateTimeFormatter::NowUnixSeconds() {
    return NowUnixMilliseconds() / 1000;
}

std::string DateTimeFormatter::MonthName(int month) {
    using Months = LocalizedTexts::DateTime;
    constexpr const Term* months[] = {&Months::January, &Months::February, &Months::March,
                                      &Months::April,   &Months::May,      &Months::June,
                                      &Months::July,    &Months::August,   &Months::September,
                                      &Months::October, &Months::November, &Months::December};
    if (month >= 1 && month <= 12) return (*months[month - 1])();
    LoggerOf<DateTimeFormatter>().Error("Can't localize month (" + std::to_string(month) + ")");
    return "Unkown";
}

std::string DateTimeFormatter::ShortMonthName(int month) {
    return CutText(MonthName(month), 3);
}

bool DateTimeFormatter::IsSameDay(const LocalTime& a, const LocalTime& b) {
    return a.year == b.year && a.month == b.month && a.day == b.day;
}

std::string DateTimeFormatter::FormatTime(const LocalTime& time) {
    return std::to_string(time.hour) + ":" + TextUtils::PadTwoDigits(time.minute);
}

std::string DateTimeFormatter::FormatDay(const LocalTime& time, int64_t now) {
    if (IsSameDay(time, FromUnixMilliseconds(now))) return LocalizedTexts::DateTime::Today();
    return std::to_string(time.day) + " " + MonthName(time.month) + " " + std::to_string(time.year);
}

std::string DateTimeFormatter::FormatDate(int64_t milliseconds, int64_t now) {
    const LocalTime time = FromUnixMilliseconds(milliseconds);
    const LocalTime today = FromUnixMilliseconds(now);
    if (time >= LocalTime{today.year, today.month, today.day}) return FormatTime(time);
    if (IsSameDay(time, DayBefore(today))) return LocalizedTexts::DateTime::Yesterday();
    const std::string day = std::to_string(time.day) + " " + ShortMonthName(time.month);
    return time.year == today.year ? day : day + " " + std::to_string(time.year);
}

}  // namespace game
