#include "engine/ui/Fonts.h"
#include "engine/core/Log.h"
#include <algorithm>
#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include <harfbuzz/hb-ot.h>
#include <harfbuzz/hb.h>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace Engine {
namespace {
// Three weights of each script: normal, bold, extra bold.
struct Script {
    const char *Files[3];
    bool Spaced;
};
const Script Scripts[] = {
    {{"truetype/manrope/Manrope-Medium.ttf", "truetype/manrope/Manrope-Bold.ttf",
      "truetype/manrope/Manrope-ExtraBold.ttf"},
     true},
    {{"truetype/noto/NotoSansThaiUI-Regular.ttf", "truetype/noto/NotoSansThaiUI-Bold.ttf",
      "truetype/noto/NotoSansThaiUI-Bold.ttf"},
     false},
    {{"truetype/nanum/NanumBarunGothic.ttf", "truetype/nanum/NanumBarunGothicBold.ttf",
      "truetype/nanum/NanumBarunGothicBold.ttf"},
     true},
};
constexpr int ScriptCount = std::size(Scripts);
constexpr const char *Icons = "truetype/materialdesignicons-webfont/materialdesignicons-webfont.ttf";
constexpr uint16_t IconNumber = 3 * ScriptCount, FirstOther = IconNumber + 1;
constexpr const char *Folder = "/usr/share/fonts/";

uint32_t NextLetter(std::string_view text, size_t &at) {
    const unsigned char first = text[at++];
    if (first < 0x80) return first;
    int more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : 1;
    uint32_t letter = first & (0x3f >> more);
    while (more-- && at < text.size() && (text[at] & 0xc0) == 0x80)
        letter = letter << 6 | (text[at++] & 0x3f);
    return letter;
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
    std::vector<std::unique_ptr<Face>> Faces;      // the scripts', the icons', then others that were needed
    std::unordered_map<uint32_t, uint16_t> Others; // letters that none of ours has
    hb_buffer_t *Buffer = hb_buffer_create();

    System() {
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
        if (!face)
            face = Open(Folder +
                        std::string(number == IconNumber ? Icons : Scripts[number / 3].Files[number % 3]));
        return *face;
    }
    bool Has(uint16_t face, uint32_t letter) { return FT_Get_Char_Index(Get(face).Ft, letter) != 0; }

    // Names of players come in every script: the system knows which of its fonts has a letter.
    uint16_t FindOther(uint32_t letter) {
        auto [known, isNew] = Others.try_emplace(letter, uint16_t(0));
        if (!isNew) return known->second;
        FcPattern *pattern = FcPatternCreate();
        FcCharSet *letters = FcCharSetCreate();
        FcCharSetAddChar(letters, letter);
        FcPatternAddCharSet(pattern, FC_CHARSET, letters);
        FcPatternAddBool(pattern, FC_SCALABLE, FcTrue);
        FcConfigSubstitute(nullptr, pattern, FcMatchPattern);
        FcDefaultSubstitute(pattern);
        FcResult result;
        FcPattern *font = FcFontMatch(nullptr, pattern, &result);
        FcChar8 *file = nullptr;
        int index = 0;
        if (font && FcPatternGetString(font, FC_FILE, 0, &file) == FcResultMatch) {
            FcPatternGetInteger(font, FC_INDEX, 0, &index);
            try {
                auto face = Open(reinterpret_cast<const char *>(file), index & 0xffff);
                if (FT_Get_Char_Index(face->Ft, letter)) {
                    known->second = uint16_t(Faces.size());
                    Faces.push_back(std::move(face));
                }
            } catch (const std::runtime_error &error) {
                Log(LogKind::Warning, error.what());
            }
        }
        if (font) FcPatternDestroy(font);
        FcCharSetDestroy(letters);
        FcPatternDestroy(pattern);
        return known->second;
    }
    uint16_t FaceOf(uint32_t letter, int weight) {
        for (int script = 0; script < ScriptCount; ++script) {
            // Spare most texts the opening of big fonts that can't have their letters.
            if (script > 0 && letter < 0x250) break;
            if (const auto face = uint16_t(3 * script + weight); Has(face, letter)) return face;
        }
        return letter < 0x20 ? uint16_t(weight) : FindOther(letter);
    }
};

Fonts::Fonts() : mSystem(std::make_unique<System>()) {}
Fonts::~Fonts() = default;
Fonts &Fonts::Shared() {
    static Fonts fonts;
    return fonts;
}

bool Fonts::CanBeSpaced(uint16_t face) const {
    return face >= IconNumber || Scripts[face / 3].Spaced;
}

std::vector<Fonts::Glyph> Fonts::Shape(std::string_view text, int weight) {
    std::vector<Glyph> glyphs;
    glyphs.reserve(text.size());
    const int step = weight <= 500 ? 0 : weight <= 700 ? 1 : 2;
    constexpr uint16_t None = 0xffff;
    for (size_t at = 0; at < text.size();) {
        const size_t from = at;
        uint16_t face = None;
        while (at < text.size()) {
            size_t next = at;
            const uint32_t letter = NextLetter(text, next);
            // Blanks, digits and the like stay in the run that they stand in.
            const bool stays = face != None && letter < 0x41 && mSystem->Has(face, letter);
            const uint16_t wanted = stays ? face : mSystem->FaceOf(letter, step);
            if (face != None && wanted != face) break;
            face = wanted;
            at = next;
        }
        System::Face &font = mSystem->Get(face);
        const float unit = 1.f / font.Ft->units_per_EM;
        hb_buffer_t *buffer = mSystem->Buffer;
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_utf8(buffer, text.data(), int(text.size()), unsigned(from), int(at - from));
        hb_buffer_guess_segment_properties(buffer);
        const hb_feature_t evenFigures{HB_TAG('t', 'n', 'u', 'm'), 1, 0, ~0u};
        hb_shape(font.Hb, buffer, &evenFigures, 1);
        unsigned count;
        const hb_glyph_info_t *info = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t *place = hb_buffer_get_glyph_positions(buffer, &count);
        for (unsigned i = 0; i < count; ++i)
            glyphs.push_back({face, info[i].codepoint, info[i].cluster, place[i].x_advance * unit,
                              place[i].x_offset * unit, place[i].y_offset * unit});
    }
    return glyphs;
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
