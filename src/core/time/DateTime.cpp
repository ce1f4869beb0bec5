/*
 * Converts between calendar readings and a count of ticks, and reads and writes dates along a
 * form. `NextToken` cuts up the form for both `ToString` and `Reader`, so the two split it alike.
 * Constructors check the range, and arithmetic ends in one of them, so a sum outside the calendar
 * raises OutOfRange. The zone of the device matters only where local time is turned into UTC or
 * back, or where a local date is written with its zone.
 */
#include "core/time/DateTime.h"

#include <ctime>

using namespace std::chrono;

namespace {

constexpr std::int64_t ticksPerSecond = 10'000'000;
constexpr std::int64_t ticksPerDay = 86400 * ticksPerSecond;
constexpr std::int64_t endOfTime = 3652059 * ticksPerDay; // the first tick of year 10000
constexpr sys_days firstDay = year{1} / January / 1;
// The ticks from year 1 to 1970, by which this count and the system's differ.
constexpr std::int64_t epochTicks = (sys_days{} - firstDay).count() * ticksPerDay;

year_month_day Calendar(std::int64_t ticks) { return firstDay + days(ticks / ticksPerDay); }

// Positive east of Greenwich: add it to UTC to get local time, subtract it for the way back.
std::int64_t LocalOffset(std::time_t utc) {
    std::tm local{};
    localtime_r(&utc, &local);
    return local.tm_gmtoff * ticksPerSecond;
}

// Rounds down, where plain division would round towards zero. One tick before 1970 gives (-1 -
// 9'999'999) / 10'000'000 = -1 and not 0.
std::time_t EpochSeconds(std::int64_t ticks) {
    return (ticks - epochTicks - (ticks < epochTicks ? ticksPerSecond - 1 : 0)) / ticksPerSecond;
}

// The offset that holds at a local clock reading. A reading that a change of clocks skips takes the earlier offset.
std::int64_t OffsetOfReading(DateTime reading) {
    // `mktime` looks at the zone's file at every call, so it is only asked around a change of clocks.
    constexpr std::time_t day = 24 * 60 * 60;
    // The reading is taken for UTC here. That is wrong by the offset, but by less than a day, so
    // the true moment lies between the two that are compared next.
    std::time_t const roughly = EpochSeconds(reading.Ticks());
    if (auto const before = LocalOffset(roughly - day); before == LocalOffset(roughly + day)) return before;

    std::tm local{};
    local.tm_year = reading.Year() - 1900;
    local.tm_mon = reading.Month() - 1;
    local.tm_mday = reading.Day();
    local.tm_hour = reading.Hour();
    local.tm_min = reading.Minute();
    local.tm_sec = reading.Second();
    // Leaves it to `mktime` to find out whether summer time holds at this reading.
    local.tm_isdst = -1;
    return LocalOffset(std::mktime(&local));
}

// Also catches the -1 with which the operators below report an overflow.
std::int64_t WithinTime(std::int64_t ticks) {
    if (ticks < 0 || ticks >= endOfTime) throw OutOfRange("The date lies outside the years 1 to 9999.");
    return ticks;
}

// One step of a form: a letter and how often it stands there.
struct Token {
    char letter;
    int length;
};

// Cuts the first step off `form`, which must not be empty. Repeated letters of the list make one
// step, whereas anything else stands for itself, one at a time: "yyyy-K" gives four y, one "-" and
// one K.
Token NextToken(std::string_view& form) {
    char const letter = form[0];
    std::size_t length = form.find_first_not_of(letter);
    if (length == std::string_view::npos) length = form.size();
    if (std::string_view("yMdHhmsfFt").find(letter) == std::string_view::npos) length = 1;
    form.remove_prefix(length);
    return {letter, static_cast<int>(length)};
}

std::string Digits(std::int64_t value, int width) {
    return WithZeros(NumberText(value), static_cast<std::size_t>(width));
}

std::string Zone(DateTime date) {
    if (date.Kind() == DateTimeKind::Utc) return "Z";
    if (date.Kind() == DateTimeKind::Unspecified) return "";
    std::int64_t const minutes = OffsetOfReading(date) / (60 * ticksPerSecond);
    // The sign is written apart, since division and remainder of a negative number would both be
    // negative: -210 minutes become "-", 3 and 30.
    std::int64_t const distance = std::abs(minutes);
    return (minutes < 0 ? "-" : "+") + Digits(distance / 60, 2) + ":" + Digits(distance % 60, 2);
}

// Cuts off and never rounds up. Filling up to seven digits first keeps the leading zeros: 50'000
// ticks are "0050000", of which a width of 3 leaves "005".
std::string Fraction(std::int64_t ticks, int width) {
    return Digits(ticks % ticksPerSecond, 7).substr(0, static_cast<std::size_t>(width));
}

// Reads a text along a form, part by part.
class Reader {
public:
    // `rest` shrinks as parts are taken, while `text` stays whole for the error message.
    explicit Reader(std::string_view whole)
        : text(whole)
        , rest(whole) {}

    DateTime Read(std::string_view form) {
        while (!form.empty()) {
            // An optional fraction may be missing together with its point.
            if (form.starts_with(".F") && !rest.starts_with('.'))
                form.remove_prefix(form.find_first_not_of(".F"));
            else
                Take(NextToken(form));
        }
        if (!rest.empty()) Fail();
        // Waits until the whole form is read, as AM or PM usually follows the hour. 12 AM becomes
        // 0, 12 PM stays 12 and 3 PM becomes 15.
        if (afternoon) hour = hour % 12 + (*afternoon ? 12 : 0);
        DateTime const reading = Checked(hour);
        if (!offset) return reading;
        // 10:00 at +02:00 is 08:00 in UTC, hence the minus.
        return DateTime(reading.Ticks() - *offset, DateTimeKind::Utc);
    }

private:
    std::string_view text, rest;
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    std::int64_t fraction = 0;
    std::optional<bool> afternoon;
    std::optional<std::int64_t> offset;

    [[noreturn]] void Fail() const {
        throw InvalidFormat("\"" + std::string(text) + "\" is no date in the expected form.");
    }

    // Parts can be spelled well and still name no date, such as February 30. That counts as a
    // wrong format too, so callers needn't tell the two apart.
    DateTime Checked(int hours) const {
        try {
            return DateTime(year, month, day, hours, minute, second) + TimeSpan(fraction);
        } catch (OutOfRange const&) {
            Fail();
        }
    }

    void Take(Token token) {
        switch (token.letter) {
        case 'y': year = TakeNumber(token.length, std::max(token.length, 4)); break;
        // The count of letters is the fewest digits accepted, and two are the most: `d` reads "5"
        // and "05", `dd` only "05".
        case 'M': month = TakeNumber(token.length, 2); break;
        case 'd': day = TakeNumber(token.length, 2); break;
        case 'H':
        case 'h': hour = TakeNumber(token.length, 2); break;
        case 'm': minute = TakeNumber(token.length, 2); break;
        case 's': second = TakeNumber(token.length, 2); break;
        case 'f': TakeFraction(token.length, token.length); break;
        case 'F': TakeFraction(1, token.length); break;
        case 't': TakeHalfOfDay(); break;
        case 'K': TakeZone(); break;
        default:
            if (!TakeChar(token.letter)) Fail();
        }
    }

    bool TakeChar(char wanted) {
        if (rest.empty() || rest[0] != wanted) return false;
        rest.remove_prefix(1);
        return true;
    }

    // Takes as many digits as it can up to `most`. This limit lets "yyyyMMdd" divide "20240315"
    // into 2024, 03 and 15 without anything between them.
    std::string_view TakeDigits(int least, int most) {
        std::size_t length = 0;
        while (length < rest.size() && static_cast<int>(length) < most && rest[length] >= '0' && rest[length] <= '9')
            ++length;
        if (static_cast<int>(length) < least) Fail();
        std::string_view const digits = rest.substr(0, length);
        rest.remove_prefix(length);
        return digits;
    }
    int TakeNumber(int least, int most) { return ParseNumber<int>(TakeDigits(least, most)); }

    void TakeFraction(int least, int most) {
        std::string digits(TakeDigits(least, most));
        // Digits after the point count from the left, so zeros are added on the right: "05"
        // becomes "0500000", which is 500'000 ticks or a twentieth of a second.
        digits.resize(7, '0');
        fraction = ParseNumber<std::int64_t>(digits);
    }

    void TakeHalfOfDay() {
        if (rest.starts_with("AM"))
            afternoon = false;
        else if (rest.starts_with("PM"))
            afternoon = true;
        else
            Fail();
        rest.remove_prefix(2);
    }

    void TakeZone() {
        if (TakeChar('Z')) {
            offset = 0;
            return;
        }
        bool const west = TakeChar('-');
        // Neither Z nor a sign: the text names no zone, `offset` stays empty and the date keeps
        // its unspecified kind.
        if (!west && !TakeChar('+')) return;
        int const hours = TakeNumber(2, 2);
        if (!TakeChar(':')) Fail();
        int const minutes = TakeNumber(2, 2);
        if (hours > 14 || minutes > 59) Fail();
        offset = (hours * 60 + minutes) * 60 * ticksPerSecond * (west ? -1 : 1);
    }
};
}

DateTime::DateTime(std::int64_t tickCount, DateTimeKind itsKind)
    : ticks(WithinTime(tickCount))
    , kind(itsKind) {}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond,
                   DateTimeKind itsKind)
    : kind(itsKind) {
    // The order matters: `DaysInMonth` is asked only once year and month are known to exist.
    bool const inCalendar =
        year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 && day <= DaysInMonth(year, month);
    bool const onClock = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60 &&
                         millisecond >= 0 && millisecond < 1000;
    if (!inCalendar || !onClock) throw OutOfRange("There is no such date or time of day.");
    sys_days const date = std::chrono::year{year} / month / day;
    ticks = (date - firstDay).count() * ticksPerDay + (hour * 3600 + minute * 60 + second) * ticksPerSecond +
            millisecond * (ticksPerSecond / 1000);
}

DateTime DateTime::MaxValue() { return DateTime(endOfTime - 1); }

DateTime DateTime::WithKind(DateTimeKind newKind) const { return DateTime(ticks, newKind); }

int DateTime::Year() const { return static_cast<int>(Calendar(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).day())); }
int DateTime::Hour() const { return static_cast<int>(ticks / (3600 * ticksPerSecond) % 24); }
int DateTime::Minute() const { return static_cast<int>(ticks / (60 * ticksPerSecond) % 60); }
int DateTime::Second() const { return static_cast<int>(ticks / ticksPerSecond % 60); }
// Day 0, the first of year 1, was a Monday, so one is added to let Sunday be 0.
DayOfWeek DateTime::Weekday() const { return static_cast<DayOfWeek>((ticks / ticksPerDay + 1) % 7); }
TimeSpan DateTime::TimeOfDay() const { return TimeSpan(ticks % ticksPerDay); }
DateTime DateTime::Date() const { return *this - TimeOfDay(); }

DateTime DateTime::ToUniversalTime() const {
    if (kind == DateTimeKind::Utc) return *this;
    // Near both ends of the calendar the offset could lead out of it. The result then stops at the
    // first or last tick instead of raising OutOfRange.
    return DateTime(std::clamp<std::int64_t>(ticks - OffsetOfReading(*this), 0, endOfTime - 1), DateTimeKind::Utc);
}

DateTime DateTime::ToLocalTime() const {
    if (kind == DateTimeKind::Local) return *this;
    // A moment in UTC has just one offset, so the search that a local reading needs is spared
    // here.
    std::int64_t const local = ticks + LocalOffset(EpochSeconds(ticks));
    return DateTime(std::clamp<std::int64_t>(local, 0, endOfTime - 1), DateTimeKind::Local);
}

// Counts months from year 0, so 12 is January of year 1 and 119999 December of 9999. January 31,
// 2023 plus one month is 24277, which is year 2023 and month 2, and the day drops from 31 to 28.
DateTime DateTime::AddMonths(int months) const {
    std::int64_t const month = Year() * 12LL + Month() - 1 + months;
    if (month < 12 || month >= 120000) throw OutOfRange("The date lies outside the years 1 to 9999.");
    int const newYear = static_cast<int>(month / 12), newMonth = static_cast<int>(month % 12) + 1;
    DateTime const date(newYear, newMonth, std::min(Day(), DaysInMonth(newYear, newMonth)));
    // `date` was made without a kind, so the old one is put back.
    return (date + TimeOfDay()).WithKind(kind);
}

DateTime DateTime::operator+(TimeSpan span) const {
    std::int64_t sum = 0;
    // Any negative number would do: the constructor refuses it with OutOfRange.
    if (__builtin_add_overflow(ticks, span.count(), &sum)) sum = -1;
    return DateTime(sum, kind);
}

DateTime DateTime::operator-(TimeSpan span) const {
    std::int64_t difference = 0;
    if (__builtin_sub_overflow(ticks, span.count(), &difference)) difference = -1;
    return DateTime(difference, kind);
}

std::string DateTime::ToString(std::string_view form) const {
    std::string text;
    while (!form.empty()) {
        Token const token = NextToken(form);
        switch (token.letter) {
        case 'y': text += token.length == 2 ? Digits(Year() % 100, 2) : Digits(Year(), token.length); break;
        case 'M': text += Digits(Month(), token.length); break;
        case 'd': text += Digits(Day(), token.length); break;
        case 'H': text += Digits(Hour(), token.length); break;
        // Hours run from 12 over 1 to 11: 0 gives 11 % 12 + 1 = 12, and 13 gives 24 % 12 + 1 = 1.
        case 'h': text += Digits((Hour() + 11) % 12 + 1, token.length); break;
        case 'm': text += Digits(Minute(), token.length); break;
        case 's': text += Digits(Second(), token.length); break;
        case 'f': text += Fraction(ticks, token.length); break;
        case 'F':
            text += Fraction(ticks, token.length);
            // The point before the fraction stops the trimming, or it would eat zeros of the
            // seconds: "10.000" becomes "10." and then "10".
            text.erase(text.find_last_not_of('0') + 1);
            if (text.ends_with('.')) text.pop_back();
            break;
        case 't': text += Hour() < 12 ? "AM" : "PM"; break;
        case 'K': text += Zone(*this); break;
        default: text += token.letter;
        }
    }
    return text;
}

DateTime DateTime::Parse(std::string_view text, std::string_view form) { return Reader(text).Read(form); }

// Chooses the form by length and by the character after the minutes. In "2024-03-15T10:30+02:00"
// place 16 holds "+" and no colon, so there are no seconds to read.
DateTime DateTime::ParseIso(std::string_view text) {
    std::string spelled(text);
    if (spelled.size() > 10 && spelled[10] == ' ') spelled[10] = 'T';
    std::string_view form = "yyyy-MM-ddTHH:mm:ss.FFFFFFFK";
    if (spelled.size() <= 10)
        form = "yyyy-MM-dd";
    else if (spelled.size() <= 16 || spelled[16] != ':')
        form = "yyyy-MM-ddTHH:mmK";
    // Changes only the label: a text with a zone is in UTC by now, and one without is taken as
    // such.
    return Parse(spelled, form).WithKind(DateTimeKind::Utc);
}

// Leap years are left to the calendar of the library. The month must be from 1 to 12.
int DaysInMonth(int year, int month) {
    year_month_day_last const last{std::chrono::year{year} / month / std::chrono::last};
    return static_cast<int>(static_cast<unsigned>(last.day()));
}
