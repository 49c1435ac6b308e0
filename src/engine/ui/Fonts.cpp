#include "engine/ui/Fonts.h"
#include "engine/core/Log.h"
#include "engine/ui/TextRuns.h"
#include <algorithm>
#include <filesystem>
#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include <harfbuzz/hb-ot.h>
#include <harfbuzz/hb.h>
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <unicode/uchar.h>
#include <unicode/uscript.h>
#include <unicode/utf8.h>
#include <utility>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace Engine {
namespace {
constexpr int Steps = 3; // weights of each font: normal, bold, extra bold
const char *const Own[][Steps] = {
    {"truetype/manrope/Manrope-Medium.ttf", "truetype/manrope/Manrope-Bold.ttf",
     "truetype/manrope/Manrope-ExtraBold.ttf"},
    {"truetype/noto/NotoSansThaiUI-Regular.ttf", "truetype/noto/NotoSansThaiUI-Bold.ttf",
     "truetype/noto/NotoSansThaiUI-Bold.ttf"},
    {"truetype/nanum/NanumBarunGothic.ttf", "truetype/nanum/NanumBarunGothicBold.ttf",
     "truetype/nanum/NanumBarunGothicBold.ttf"},
};
constexpr int OwnCount = std::size(Own);
constexpr const char *Icons = "truetype/materialdesignicons-webfont/materialdesignicons-webfont.ttf";
constexpr uint16_t IconNumber = Steps * OwnCount, FirstOther = IconNumber + 1, None = 0xffff;

std::string FileOf(uint16_t number) {
    return std::string("/usr/share/fonts/") +
           (number == IconNumber ? Icons : Own[number / Steps][number % Steps]);
}

using Letters = std::vector<uint32_t>;

// Joins the letter before it, or can't be seen at all: no reason for another font.
bool Follows(uint32_t letter) {
    const auto kind = U_GET_GC_MASK(int32_t(letter));
    return kind & (U_GC_M_MASK | U_GC_C_MASK | U_GC_ZL_MASK | U_GC_ZP_MASK);
}
// Gives the sign before it a colour of skin, or puts a key around it: letters of one ink can't.
bool IsLeftOut(uint32_t letter) {
    constexpr uint32_t keyCap = 0x20e3;
    return letter == keyCap || u_hasBinaryProperty(int32_t(letter), UCHAR_EMOJI_MODIFIER);
}
uint32_t LetterAt(std::string_view text, uint32_t byte) {
    UChar32 letter;
    U8_GET_OR_FFFD(reinterpret_cast<const uint8_t *>(text.data()), 0, int32_t(byte), int32_t(text.size()),
                   letter);
    return uint32_t(letter);
}
bool CanBeSpaced(int script) {
    return script == USCRIPT_COMMON || script == USCRIPT_HANGUL || script == USCRIPT_HAN ||
           script == USCRIPT_HEBREW || uscript_isCased(UScriptCode(script));
}
} // namespace

struct Fonts::System {
    struct Face {
        FT_Face Ft = nullptr;
        hb_font_t *Hb = nullptr;
        double Pixels = 0;
        ~Face() {
            hb_font_destroy(Hb);
            if (Ft) FT_Done_Face(Ft);
        }
    };
    FT_Library Library;
    std::vector<std::unique_ptr<Face>>
        Faces; // our own, the icons', then others of the system that were needed
    std::map<std::pair<std::string, int>, uint16_t> Files; // those others, by file and place in it
    std::vector<uint16_t> Others[Steps];
    std::set<std::pair<int, Letters>> Lacking; // what no font of the system has
    hb_buffer_t *Buffer = hb_buffer_create();

    System() {
        for (const uint16_t needed : {0, 1, 2, int(IconNumber)})
            if (!std::filesystem::exists(FileOf(needed)))
                throw std::runtime_error("the font " + FileOf(needed) + " is missing. ./play installs it.");
        FT_Init_FreeType(&Library);
        Faces.resize(FirstOther);
    }
    ~System() {
        Faces.clear();
        hb_buffer_destroy(Buffer);
        FT_Done_FreeType(Library);
    }

    std::unique_ptr<Face> Open(const std::string &file, int index = 0) {
        auto face = std::make_unique<Face>();
        if (FT_New_Face(Library, file.c_str(), index, &face->Ft)) throw std::runtime_error("no font " + file);
        hb_blob_t *blob = hb_blob_create_from_file(file.c_str());
        hb_face_t *tables = hb_face_create(blob, index);
        face->Hb = hb_font_create(tables);
        hb_ot_font_set_funcs(face->Hb);
        hb_face_destroy(tables);
        hb_blob_destroy(blob);
        return face;
    }
    Face &Get(uint16_t number) {
        auto &face = Faces[number];
        if (!face) face = Open(FileOf(number));
        return *face;
    }
    bool Has(uint16_t face, uint32_t letter) {
        const bool isMissing = !Faces[face] && !std::filesystem::exists(FileOf(face)); // others serve
        return !isMissing && FT_Get_Char_Index(Get(face).Ft, letter) != 0;
    }

    bool HasAll(uint16_t face, const Letters &letters) {
        return std::all_of(letters.begin(), letters.end(),
                           [&](uint32_t letter) { return Has(face, letter); });
    }

    // Names of players come in every script. Ours first, then those that served before, then any that the
    // system has: it is asked once for a script rather than for each letter.
    uint16_t FaceFor(const Letters &letters, int script, int step) {
        // Spare most texts the opening of big fonts that can't have their letters.
        const int own = letters[0] < 0x250 ? 1 : OwnCount;
        for (int i = 0; i < own; ++i)
            if (const auto face = uint16_t(Steps * i + step); HasAll(face, letters)) return face;
        for (const uint16_t face : Others[step])
            if (HasAll(face, letters)) return face;
        if (Lacking.contains({step, letters})) return None;
        const uint16_t face = AskSystem(letters, script, step);
        if (face != None && HasAll(face, letters)) return face;
        Lacking.insert({step, letters});
        return None;
    }
    uint16_t AskSystem(const Letters &letters, int script, int step) {
        FcPattern *wanted = FcPatternCreate();
        FcCharSet *set = FcCharSetCreate();
        for (const uint32_t letter : letters) FcCharSetAddChar(set, letter);
        FcPatternAddCharSet(wanted, FC_CHARSET, set);
        // The relatives of our own fonts, if it has them: they keep to the height of a line.
        const std::string relative = std::string("Noto Sans ") + uscript_getName(UScriptCode(script)) + " UI";
        for (const char *family : {relative.c_str(), "sans-serif"})
            FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8 *>(family));
        FcPatternAddInteger(wanted, FC_WEIGHT, step == 0 ? FC_WEIGHT_NORMAL : FC_WEIGHT_BOLD);
        FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
        FcPatternAddBool(wanted, FC_COLOR, FcFalse);
        FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
        FcDefaultSubstitute(wanted);
        FcResult result;
        FcPattern *font = FcFontMatch(nullptr, wanted, &result);
        FcChar8 *file = nullptr;
        int index = 0;
        uint16_t face = None;
        if (font && FcPatternGetString(font, FC_FILE, 0, &file) == FcResultMatch) {
            FcPatternGetInteger(font, FC_INDEX, 0, &index);
            face = Other(reinterpret_cast<const char *>(file), index & 0xffff, step);
        }
        if (font) FcPatternDestroy(font);
        FcCharSetDestroy(set);
        FcPatternDestroy(wanted);
        return face;
    }
    uint16_t Other(const std::string &file, int index, int step) {
        auto [known, isNew] = Files.try_emplace({file, index}, None);
        if (isNew) try {
                auto face = Open(file, index);
                if (FT_IS_SCALABLE(face->Ft)) {
                    known->second = uint16_t(Faces.size());
                    Faces.push_back(std::move(face));
                }
            } catch (const std::runtime_error &error) {
                Log(LogKind::Warning, error.what());
            }
        const uint16_t face = known->second;
        if (face != None && std::ranges::find(Others[step], face) == Others[step].end())
            Others[step].push_back(face);
        return face;
    }

    // The font of a whole run: it has all letters of the script, or at least the first. Blanks, digits and
    // the like take it too where they can.
    uint16_t MainFace(std::string_view text, const TextRun &run, int step) {
        Letters letters;
        for (uint32_t at = run.From; at < run.To;) {
            const uint32_t letter = LetterAt(text, at);
            U8_FWD_1(text.data(), at, run.To);
            UErrorCode error = U_ZERO_ERROR;
            if (!Follows(letter) && uscript_getScript(int32_t(letter), &error) > USCRIPT_INHERITED &&
                std::ranges::find(letters, letter) == letters.end())
                letters.push_back(letter);
        }
        if (letters.empty()) return uint16_t(step);
        uint16_t face = FaceFor(letters, run.Script, step);
        if (face == None) face = FaceFor({letters[0]}, run.Script, step);
        return face == None ? uint16_t(step) : face;
    }
    uint16_t FaceOf(uint32_t letter, uint16_t main, const TextRun &run, int step) {
        if (Has(main, letter)) return main;
        const uint16_t face = FaceFor({letter}, run.Script, step);
        return face == None ? main : face;
    }
    void ShapePiece(std::string_view text, uint32_t from, uint32_t to, uint16_t face, const TextRun &run,
                    std::vector<Glyph> &glyphs);
};

Fonts::Fonts() : mSystem(std::make_unique<System>()) {}
Fonts::~Fonts() = default;
Fonts &Fonts::Shared() {
    static Fonts fonts;
    return fonts;
}

std::vector<Fonts::Glyph> Fonts::Shape(std::string_view text, int weight) {
    std::vector<Glyph> glyphs;
    glyphs.reserve(text.size());
    const int step = weight <= 500 ? 0 : weight <= 700 ? 1 : 2;
    for (const TextRun &run : FindRuns(text)) {
        const uint16_t main = mSystem->MainFace(text, run, step);
        uint32_t from = run.From, at = from;
        uint16_t face = main;
        while (at < run.To) {
            const uint32_t letter = LetterAt(text, at), begin = at;
            U8_FWD_1(text.data(), at, run.To);
            if (IsLeftOut(letter)) {
                mSystem->ShapePiece(text, std::exchange(from, at), begin, face, run, glyphs);
                continue;
            }
            const uint16_t wanted = Follows(letter) ? face : mSystem->FaceOf(letter, main, run, step);
            if (wanted != face)
                mSystem->ShapePiece(text, std::exchange(from, begin), begin, face, run, glyphs);
            face = wanted;
        }
        mSystem->ShapePiece(text, from, run.To, face, run, glyphs);
    }
    return glyphs;
}
void Fonts::System::ShapePiece(std::string_view text, uint32_t from, uint32_t to, uint16_t face,
                               const TextRun &run, std::vector<Glyph> &glyphs) {
    if (from == to) return;
    Face &font = Get(face);
    const float unit = 1.f / font.Ft->units_per_EM;
    hb_buffer_clear_contents(Buffer);
    hb_buffer_add_utf8(Buffer, text.data(), int(text.size()), from, int(to - from));
    hb_buffer_guess_segment_properties(Buffer);
    hb_buffer_set_direction(Buffer, run.Level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    const hb_feature_t evenFigures{HB_TAG('t', 'n', 'u', 'm'), 1, 0, ~0u};
    hb_shape(font.Hb, Buffer, &evenFigures, 1);
    unsigned count;
    const hb_glyph_info_t *info = hb_buffer_get_glyph_infos(Buffer, &count);
    const hb_glyph_position_t *place = hb_buffer_get_glyph_positions(Buffer, &count);
    const bool spaced = CanBeSpaced(run.Script);
    const auto first = ptrdiff_t(glyphs.size());
    for (unsigned i = 0; i < count; ++i) {
        const uint32_t letter = LetterAt(text, info[i].cluster);
        const bool shows = letter == '\n' ||
                           (!u_iscntrl(int32_t(letter)) && (info[i].codepoint || u_isalnum(int32_t(letter))));
        if (shows)
            glyphs.push_back({face, info[i].codepoint, info[i].cluster, place[i].x_advance * unit,
                              place[i].x_offset * unit, place[i].y_offset * unit, run.Level, spaced});
    }
    if (run.Level % 2) std::reverse(glyphs.begin() + first, glyphs.end());
}

Fonts::Bitmap Fonts::Draw(uint16_t face, uint32_t id, double pixels, int quarter) {
    Bitmap bitmap;
    System::Face &font = mSystem->Get(face);
    if (font.Pixels != pixels) {
        font.Pixels = pixels;
        FT_Set_Char_Size(font.Ft, 0, FT_F26Dot6(pixels * 64), 72, 72);
    }
    if (FT_Load_Glyph(font.Ft, id, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return bitmap;
    FT_GlyphSlot slot = font.Ft->glyph;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return bitmap;
    FT_Outline_Translate(&slot->outline, quarter * 16, 0);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) return bitmap;
    bitmap = {slot->bitmap_left, slot->bitmap_top, int(slot->bitmap.width), int(slot->bitmap.rows), {}};
    bitmap.Coverage.resize(size_t(bitmap.Width) * bitmap.Height);
    for (int y = 0; y < bitmap.Height; ++y)
        std::copy_n(slot->bitmap.buffer + y * slot->bitmap.pitch, bitmap.Width,
                    bitmap.Coverage.data() + size_t(y) * bitmap.Width);
    return bitmap;
}

uint16_t Fonts::IconFace() {
    return IconNumber;
}
uint32_t Fonts::IconGlyph(uint32_t letter) {
    return FT_Get_Char_Index(mSystem->Get(IconNumber).Ft, letter);
}

} // namespace Engine
