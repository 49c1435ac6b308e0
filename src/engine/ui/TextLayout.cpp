/*
 * Builds the lines of placed glyphs in the constructor of TextLayout. The source passes through
 * tags, capitals, shaping and line breaking in that order, and the steps are tied together by byte
 * offsets into the text as it stands at that point, so a step that changes the text must move the
 * offsets too. Glyphs stay in reading order while lines are measured and cut; a line is put into
 * visual order as it is closed.
 */
#include "engine/ui/TextLayout.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/TextRuns.h"
#include <algorithm>
#include <charconv>
#include <optional>
#include <unicode/ubrk.h>
#include <unicode/ucasemap.h>
#include <unicode/utext.h>
#include <unordered_map>

namespace Engine {
namespace {
// A style that holds up to the Byte of the next span. Transparent ink stands for the label's own
// colour.
struct Span { // from Byte on
    size_t Byte;
    Color Ink;
    bool Bold;
    bool operator==(const Span &) const = default;
};

std::string Capitals(std::string_view text, const char *locale) {
    UErrorCode error = U_ZERO_ERROR;
    UCaseMap *map = ucasemap_open(locale, 0, &error);
    // Capitals can need more bytes than their source: U+0390 has 2 bytes and becomes three letters
    // of 2 bytes each, so 6. ICU calls do nothing once error holds a failure, so one check at the
    // end covers them, and a failure gives the text back unchanged.
    std::string upper(text.size() * 3 + 8, 0);
    const int size =
        ucasemap_utf8ToUpper(map, upper.data(), int(upper.size()), text.data(), int(text.size()), &error);
    ucasemap_close(map);
    if (U_FAILURE(error)) return std::string(text);
    upper.resize(size);
    return upper;
}

// "#RRGGBB", "#RRGGBBAA" or a name, with or without quotes.
std::optional<Color> TagColor(std::string_view value) {
    while (!value.empty() && (value.front() == '\'' || value.front() == '"')) value.remove_prefix(1);
    while (!value.empty() && (value.back() == '\'' || value.back() == '"')) value.remove_suffix(1);
    static const std::unordered_map<std::string_view, uint32_t> names{
        {"white", 0xffffff}, {"black", 0x000000},  {"red", 0xe4574c},    {"green", 0x2bb685},
        {"blue", 0x6fb4e8},  {"yellow", 0xf0c648}, {"orange", 0xf09a48}, {"grey", 0x808080}};
    if (auto name = names.find(value); name != names.end()) return Color::Rgb(name->second);
    uint32_t hex = 0;
    if (value.empty() || value[0] != '#' || (value.size() != 7 && value.size() != 9)) return {};
    // The digits must be read to the very end: "#12x456" stops at the x and is no colour.
    if (std::from_chars(value.data() + 1, value.data() + value.size(), hex, 16).ptr !=
        value.data() + value.size())
        return {};
    // With eight digits the last two are the opacity: "#FF000080" gives the colour 0xFF0000 and
    // the share 128 / 255, about 0.5.
    return value.size() == 7 ? Color::Rgb(hex) : Color::Rgb(hex >> 8).Faded((hex & 255) / 255.);
}

// Takes the tags out of a text. What is no tag of ours stays as it stands.
std::string ReadTags(std::string_view text, std::vector<Span> &spans) {
    std::string plain;
    // A stack of styles. The plain one at the bottom stays, since a closing tag needs more than
    // one entry, so back() has something to return.
    std::vector<Span> open{{0, Transparent, false}};
    for (size_t at = 0; at < text.size();) {
        if (text[at] == '\\' && at + 1 < text.size() && (text[at + 1] == '<' || text[at + 1] == '\\')) {
            plain += text[at + 1]; // escaped
            at += 2;
            continue;
        }
        // Without a closing bracket the tag is empty, which matches no tag below, and the bracket
        // is copied as text.
        const size_t end = text[at] == '<' ? text.find('>', at) : text.npos;
        const std::string_view tag = end == text.npos ? "" : text.substr(at + 1, end - at - 1);
        Span span = open.back();
        span.Byte = plain.size();
        bool known = true;
        if (tag == "b") {
            span.Bold = true;
            open.push_back(span);
        } else if (tag.starts_with("color=") && TagColor(tag.substr(6))) {
            span.Ink = *TagColor(tag.substr(6));
            open.push_back(span);
        } else if ((tag == "/b" || tag == "/color") && open.size() > 1) {
            // Either closing tag ends the innermost style, so tags have to be closed in the
            // reverse of the order in which they were opened.
            open.pop_back();
            span = open.back();
            span.Byte = plain.size();
        } else
            known = false;
        if (!known) {
            // Copies one character and not the whole would-be tag, since a real one may begin
            // inside it: in "a < b <b>c" the first bracket reaches to the only ">", yet <b> is
            // still found afterwards.
            plain += text[at++];
            continue;
        }
        spans.push_back(span);
        at = end + 1;
    }
    return plain;
}

// Where a line may end, by the rules of the language: Thai has no blanks between its words. Korean has, and
// its words stay whole, which the rules don't ask for.
std::vector<bool> FindBreaks(const std::string &text, const char *locale) {
    // One more than the bytes, because the end of the text is a boundary too.
    std::vector<bool> breaks(text.size() + 1);
    UErrorCode error = U_ZERO_ERROR;
    UText source = UTEXT_INITIALIZER;
    // ICU reads the UTF-8 directly, so the boundaries come back as byte offsets and need no
    // conversion.
    utext_openUTF8(&source, text.data(), int64_t(text.size()), &error);
    UBreakIterator *lines = ubrk_open(UBRK_LINE, locale, nullptr, 0, &error);
    ubrk_setUText(lines, &source, &error);
    const bool afterBlanks = std::string_view(locale).starts_with("ko");
    if (U_SUCCESS(error))
        for (int at = ubrk_first(lines); at != UBRK_DONE; at = ubrk_next(lines))
            breaks[at] =
                !afterBlanks || at == 0 || at == int(text.size()) || std::isspace(uint8_t(text[at - 1]));
    ubrk_close(lines);
    utext_close(&source);
    return breaks;
}
} // namespace

TextLayout::TextLayout(std::string_view source, const Request &request) : Size(request.Size) {
    std::vector<Span> spans;
    std::string text = request.Rich ? ReadTags(source, spans) : std::string(source);
    if (request.Capitals) {
        std::string upper;
        size_t from = 0;
        for (Span &span : spans) {
            // Capitals are made stretch by stretch, since their length may change and the spans
            // have to follow: a Turkish i has 1 byte and its capital 2, so a tag right after it
            // moves from byte 1 to byte 2.
            upper += Capitals(std::string_view(text).substr(from, span.Byte - from), request.Locale);
            from = span.Byte;
            span.Byte = upper.size();
        }
        text = upper + Capitals(std::string_view(text).substr(from), request.Locale);
    }
    // Closes the last stretch; without it the loop below would not shape what follows the last
    // tag, or a text without tags.
    spans.push_back({text.size(), Transparent, false});

    Fonts &fonts = Fonts::Shared();
    struct Letter : Fonts::Glyph {
        Color Ink;
    };
    std::vector<Letter> glyphs; // in the order in which they are read
    size_t from = 0;
    Span current{0, Transparent, false};
    for (const Span &next : spans) {
        // Tags that follow each other directly share a byte: nothing is shaped between them, and
        // the last one's style counts.
        if (next.Byte > from) {
            const int weight = current.Bold ? std::max(700, request.Weight) : request.Weight;
            for (Fonts::Glyph &glyph :
                 fonts.Shape(std::string_view(text).substr(from, next.Byte - from), weight)) {
                // Shape counts bytes from the start of its piece; the line breaks below need them
                // from the start of the text.
                glyph.Byte += uint32_t(from);
                glyphs.push_back({glyph, current.Ink});
            }
            from = next.Byte;
        }
        current = next;
    }

    const bool wraps = request.Width > 0 && request.Lines > 1;
    const std::vector<bool> breaks = wraps ? FindBreaks(text, request.Locale) : std::vector<bool>();
    // From shares of the size to units: an advance of 0.5 with a track of 0.1 at size 28 gives
    // 16.8. Marks without an advance get no track, or they would drift off their letter.
    auto advance = [&](const Fonts::Glyph &glyph) {
        return (glyph.Advance + (glyph.Advance > 0 && glyph.Spaced ? request.Track : 0)) * Size;
    };
    auto isBlank = [&](size_t i) { return text[glyphs[i].Byte] == ' '; };
    // Closes a line with the glyphs from first up to, not including, last. Blanks at its end count
    // neither for its width nor for the room before the dots.
    auto add = [&](size_t first, size_t last, bool dots) {
        while (last > first && isBlank(last - 1)) --last;
        std::vector<Letter> letters;
        const std::vector<Fonts::Glyph> end =
            dots ? fonts.Shape("\xE2\x80\xA6", request.Weight) : std::vector<Fonts::Glyph>();
        double room = dots && request.Width > 0 ? request.Width - advance(end[0]) : 1e9;
        // Letters are dropped while still in reading order, so in text from right to left it is
        // also the last ones read that make way for the dots.
        for (size_t i = first; i < last && advance(glyphs[i]) <= room; ++i) {
            letters.push_back(glyphs[i]);
            room -= advance(glyphs[i]);
        }
        for (const Fonts::Glyph &glyph : end) {
            letters.push_back({glyph, Transparent});
            // The dots take the direction of the letter before them, so that after a right-to-left
            // ending they come to stand on its left.
            if (letters.size() > 1) letters.back().Level = letters[letters.size() - 2].Level;
        }
        // Has to come after the dots are added and before positions are summed up, since x grows
        // from left to right.
        PutInPlace(letters);
        Line line;
        double x = 0;
        for (const Letter &glyph : letters) {
            line.Glyphs.push_back({glyph.Face, glyph.Id, float(x + glyph.OffsetX * Size),
                                   float(glyph.OffsetY * Size), glyph.Ink});
            x += advance(glyph);
        }
        line.Width = x;
        Width = std::max(Width, x);
        Lines.push_back(std::move(line));
    };
    // Line breaks in the text itself hold even where a label wants one line.
    const int most = std::max(request.Lines, 1 + int(std::count(text.begin(), text.end(), '\n')));
    size_t first = 0, chance = 0, end = glyphs.size(); // the line's first glyph; where it could end
    double width = 0, ink = 0;                         // of the line so far; without the blanks at its end
    for (size_t i = 0; i < glyphs.size(); ++i) {
        const bool last = int(Lines.size()) + 1 >= most;
        if (text[glyphs[i].Byte] == '\n') {
            // Wrapping can use up the lines before the text's own breaks do: with two lines
            // allowed, a first paragraph that fills both leaves no room for what follows its line
            // break.
            if (last) {
                end = i;
                Cut = true;
                break;
            }
            add(first, i, false);
            first = chance = i + 1;
            width = ink = 0;
            continue;
        }
        // Glyphs that share a byte belong together, so a line can't end between them.
        if (wraps && i > first && breaks[glyphs[i].Byte] && glyphs[i].Byte != glyphs[i - 1].Byte) chance = i;
        width += advance(glyphs[i]);
        // Blanks may hang over the edge; a line is too long only once a visible glyph passes it.
        if (!isBlank(i)) ink = width;
        if (wraps && ink > request.Width + 0.01 && !last) {
            // Where no break is allowed the line ends before the glyph that is too much, but takes
            // at least one glyph, or a width narrower than a letter would keep the loop in place.
            const size_t lineEnd = chance > first ? chance : std::max(i, first + 1);
            add(first, lineEnd, false);
            first = chance = lineEnd;
            width = ink = 0;
            // Glyphs after the break are measured again for the new line. With a width of 100 and
            // letters of 10, "hello world" is too long at its d, index 10; it breaks at 6, the
            // first line is 50 wide, and the loop goes on with the w.
            i = lineEnd - 1;
        }
    }
    // The last line isn't broken above, so its excess shows here. The slack of 0.5 keeps a text
    // that fits but for rounding from losing letters to dots.
    Cut |= request.Width > 0 && ink > request.Width + 0.5;
    // Runs for an empty text too, so there is at least one line.
    add(first, end, Cut);
}

} // namespace Engine
