/*
 * Decodes the bytes of a JPEG or PNG file into RGBA pixels, and writes such pixels as a PNG.
 * Decode picks the reader by the first two bytes; both readers compare the size in the header with
 * the limit before they make room for pixels, and answer false for what they can't read.
 */
#include "engine/ui/Picture.h"
#include <csetjmp>
#include <cstdio>
#include <jerror.h>
#include <jpeglib.h>
#include <png.h>
#include <stdexcept>

namespace Engine {
namespace {
constexpr int MostScans = 50; // of a JPEG that gets clearer bit by bit; usual are 10

bool TooLarge(int64_t width, int64_t height, int mostPixels) {
    // Counted in 64 bits: 65536 * 65536 would overflow an int.
    return width * height > mostPixels;
}

bool ReadPng(std::string_view bytes, int mostPixels, Picture &picture) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return false;
    image.format = PNG_FORMAT_RGBA;
    if (TooLarge(image.width, image.height, mostPixels)) {
        // The reader is left half way here, so its memory must be given back by hand;
        // png_image_finish_read does that by itself.
        png_image_free(&image);
        return false;
    }
    picture.Width = int(image.width);
    picture.Height = int(image.height);
    picture.Pixels.resize(PNG_IMAGE_SIZE(image));
    return png_image_finish_read(&image, nullptr, picture.Pixels.data(), 0, nullptr);
}

struct JpegErrors : jpeg_error_mgr {
    std::jmp_buf Exit;
};
bool ReadJpeg(std::string_view bytes, int mostPixels, Picture &picture) {
    jpeg_decompress_struct jpeg{};
    JpegErrors errors;
    jpeg.err = jpeg_std_error(&errors);
    // libjpeg doesn't expect error_exit to return, so this jumps back to the setjmp in ReadJpeg.
    errors.error_exit = [](j_common_ptr info) {
        std::longjmp(static_cast<JpegErrors *>(info->err)->Exit, 1);
    };
    errors.output_message = [](j_common_ptr) {};
    errors.emit_message = [](j_common_ptr info, int) {
        if (info->err->msg_code == JWRN_JPEG_EOF) info->err->error_exit(info); // half a file is a damaged one
    };
    jpeg_progress_mgr
        progress{}; // a small file may hold thousands of scans, and each costs as much as a picture
    progress.progress_monitor = [](j_common_ptr info) {
        if (reinterpret_cast<j_decompress_ptr>(info)->input_scan_number > MostScans)
            info->err->error_exit(info);
    };
    jpeg_create_decompress(&jpeg);
    // jpeg_create_decompress would clear this field, so it is set afterwards.
    jpeg.progress = &progress;
    // No object with a destructor may live between here and the jump.
    if (setjmp(errors.Exit)) {
        jpeg_destroy_decompress(&jpeg);
        return false;
    }
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char *>(bytes.data()), bytes.size());
    jpeg_read_header(&jpeg, TRUE);
    // This colour space of libjpeg-turbo writes four bytes a pixel, with the alpha opaque, so a
    // JPEG ends up in the same layout as a PNG.
    jpeg.out_color_space = JCS_EXT_RGBA;
    if (TooLarge(jpeg.image_width, jpeg.image_height, mostPixels)) std::longjmp(errors.Exit, 1);
    jpeg_start_decompress(&jpeg);
    picture.Width = int(jpeg.output_width);
    picture.Height = int(jpeg.output_height);
    // The buffer belongs to the caller's picture, so a jump out of the loop below leaves nothing
    // behind; Decode drops the half-filled picture.
    picture.Pixels.resize(size_t(picture.Width) * picture.Height * 4);
    while (jpeg.output_scanline < jpeg.output_height) {
        JSAMPROW row = picture.Pixels.data() + size_t(jpeg.output_scanline) * picture.Width * 4;
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_decompress(&jpeg);
    jpeg_destroy_decompress(&jpeg);
    return true;
}
} // namespace

PicturePtr Picture::Decode(std::string_view bytes, int mostPixels) {
    auto picture = std::make_shared<Picture>();
    const bool jpeg = bytes.starts_with("\xFF\xD8");
    // Whatever isn't taken for a JPEG goes to the PNG reader, which refuses it unless it is one.
    if (!(jpeg ? ReadJpeg : ReadPng)(bytes, mostPixels, *picture)) return nullptr;
    return picture;
}
void Picture::SavePng(const std::string &file) const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = unsigned(Width);
    image.height = unsigned(Height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST; // a somewhat larger file, written several times as fast
    if (!png_image_write_to_file(&image, file.c_str(), 0, Pixels.data(), 0, nullptr))
        throw std::runtime_error("Can't write " + file + ": " + image.message);
}

} // namespace Engine
