#include "engine/ui/Picture.h"
#include <cstdio>
#include <gtest/gtest.h>
#include <jpeglib.h>

// A grey JPEG that gets clearer with each scan.
static std::string Jpeg(int side, int scans) {
    jpeg_compress_struct jpeg{};
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char *bytes = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &bytes, &size);
    jpeg.image_width = jpeg.image_height = JDIMENSION(side);
    jpeg.input_components = 1;
    jpeg.in_color_space = JCS_GRAYSCALE;
    jpeg_set_defaults(&jpeg);
    std::vector<jpeg_scan_info> script{{1, {0}, 0, 0, 0, 0}};
    for (int i = 1; i < scans; ++i) script.push_back({1, {0}, i, i, 0, 0});
    jpeg.scan_info = script.data();
    jpeg.num_scans = scans;
    jpeg_start_compress(&jpeg, TRUE);
    std::vector<JSAMPLE> pixels(size_t(side), 128);
    for (JSAMPROW row = pixels.data(); jpeg.next_scanline < jpeg.image_height;)
        jpeg_write_scanlines(&jpeg, &row, 1);
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    const std::string file(bytes, bytes + size);
    std::free(bytes);
    return file;
}

TEST(DecodeTest, RefusesSmallFilesThatWouldTakeLong) {
    using Engine::Picture;
    const auto picture = Picture::Decode(Jpeg(100, 10));
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Width, 100);
    EXPECT_EQ(picture->Pixels.at(0), 128);
    EXPECT_FALSE(Picture::Decode(Jpeg(100, 64)));
    EXPECT_FALSE(Picture::Decode(Jpeg(101, 10), 100 * 100));
}
