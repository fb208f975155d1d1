#include "engine/text/FontFace.h"

#include "engine/text/GlyphAtlas.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include <hb-ft.h>
#include <hb-ot.h>

FontLibrary::FontLibrary() {
    if (FT_Init_FreeType(&freetype) || FT_Stroker_New(freetype, &stroker)) throw std::runtime_error("FreeType can't be initialised");
    buffer = hb_buffer_create();
    language = hb_language_from_string("en", -1);
}

FontLibrary::~FontLibrary() {
    hb_buffer_destroy(buffer);
    FT_Stroker_Done(stroker);
    FT_Done_FreeType(freetype);
}

FontFace::FontFace(FontLibrary& library, const FontFile& file) : library(library), scale(file.scale) {
    if (FT_New_Face(library.freetype, file.path.c_str(), file.face, &face)) {
        Log::Error("The font {} cannot be read", file.path.string());
        face = nullptr;
        return;
    }
    // Map plain font files into memory, so that only the used pages of a large one are read. FreeType has already unpacked a .woff file.
    hb_face_t* tables = nullptr;
    if (file.path.extension() == ".woff") {
        tables = hb_ft_face_create(face, nullptr);
    } else {
        hb_blob_t* blob = hb_blob_create_from_file(file.path.c_str());
        tables = hb_face_create(blob, unsigned(file.face));
        hb_blob_destroy(blob);
    }
    font = hb_font_create(tables);
    hb_face_destroy(tables);
    perUnit = scale / float(std::max(1u, hb_face_get_upem(hb_font_get_face(font))));
}

FontFace::~FontFace() {
    if (font) hb_font_destroy(font);
    if (face) FT_Done_Face(face);
}

uint32_t FontFace::GlyphOf(uint32_t code) const {
    hb_codepoint_t glyph = 0;
    return font && hb_font_get_nominal_glyph(font, code, &glyph) ? glyph : 0;
}

float FontFace::Advance(uint32_t glyph) const { return font ? float(hb_font_get_glyph_h_advance(font, glyph)) * perUnit : 0; }

void FontFace::Shape(std::span<const uint32_t> text, bool rightToLeft, bool tabular, std::vector<ShapedGlyph>& out) const {
    out.clear();
    if (!font) return;
    hb_buffer_t* buffer = library.buffer;
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf32(buffer, text.data(), int(text.size()), 0, int(text.size()));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_language(buffer, library.language);
    hb_buffer_set_flags(buffer, HB_BUFFER_FLAG_REMOVE_DEFAULT_IGNORABLES);
    const hb_feature_t digits{HB_TAG('t', 'n', 'u', 'm'), 1, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_shape(font, buffer, &digits, tabular);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
    out.reserve(count);
    for (unsigned i = 0; i < count; ++i)
        out.push_back({infos[i].codepoint, infos[i].cluster, float(places[i].x_advance) * perUnit, float(places[i].x_offset) * perUnit,
                       float(places[i].y_offset) * perUnit});
}

GlyphPicture FontFace::Draw(const Drawing& drawing, GlyphAtlas& atlas) const {
    GlyphPicture picture;
    FT_Glyph glyph = nullptr;
    if (!face || FT_Set_Char_Size(face, 0, FT_F26Dot6(std::lround(drawing.pixels * scale * 64)), 72, 72) ||
        FT_Load_Glyph(face, drawing.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) || face->glyph->format != FT_GLYPH_FORMAT_OUTLINE ||
        FT_Get_Glyph(face->glyph, &glyph))
        return picture;
    FT_Matrix slant{0x10000, 0x3300, 0, 0x10000};
    FT_Vector shift{FT_Pos(std::lround(drawing.shift * 64)), 0};
    FT_Glyph_Transform(glyph, drawing.italic ? &slant : nullptr, &shift);
    if (drawing.outline > 0) {
        FT_Stroker_Set(library.stroker, FT_Fixed(std::lround(drawing.outline * 64)), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, library.stroker, 0, 1);
    }
    FT_Outline& outline = reinterpret_cast<FT_OutlineGlyph>(glyph)->outline;
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    box = {box.xMin & ~63, box.yMin & ~63, (box.xMax + 63) & ~63, (box.yMax + 63) & ~63};
    int width = int((box.xMax - box.xMin) >> 6), height = int((box.yMax - box.yMin) >> 6);
    if (outline.n_points > 0 && width > 0 && height > 0 && width < GlyphAtlas::PageWidth - 2 && height < GlyphAtlas::PageHeight - 2) {
        auto place = atlas.Add(width, height);
        FT_Outline_Translate(&outline, -box.xMin, -box.yMin);
        FT_Bitmap bitmap{};
        bitmap.width = unsigned(width);
        bitmap.rows = unsigned(height);
        bitmap.pitch = GlyphAtlas::PageWidth;
        bitmap.buffer = atlas.At(place);
        bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
        bitmap.num_grays = 256;
        FT_Outline_Get_Bitmap(library.freetype, &outline, &bitmap);
        picture = {place.x, place.y, uint16_t(width), uint16_t(height), place.page, int16_t(box.xMin >> 6), int16_t(box.yMax >> 6)};
    }
    FT_Done_Glyph(glyph);
    return picture;
}
