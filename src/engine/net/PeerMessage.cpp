/*
 * Turns messages and frames into bytes and back. Each value goes out as its key, its index in
 * PeerValue and its content, and ReadValue chooses by that index how to read on. A frame puts a
 * head before such bytes, by which PeerFrameReader cuts the stream up again. Failed reads are
 * gathered in the ByteReader and judged at the end of PeerMessage::Read.
 */
#include "engine/net/PeerMessage.h"
#include "engine/storage/Bytes.h"

namespace Engine {
namespace {

constexpr size_t HeadSize = 5;

struct ValueWriter {
    ByteWriter &Out;

    void operator()(bool flag) const { Out.Write(uint8_t(flag)); }
    void operator()(uint8_t byte) const { Out.Write(byte); }
    void operator()(int number) const { Out.Write(number); }
    void operator()(const std::string &text) const { Out.WriteText(text); }
    void operator()(const PeerRecord &record) const {
        Out.Write(record.Type);
        Out.WriteText(record.Bytes);
    }
    void operator()(const std::vector<PeerRecord> &list) const {
        Out.Write(uint16_t(list.size()));
        for (const PeerRecord &record : list) (*this)(record);
    }
};

PeerRecord ReadRecord(ByteReader &in) {
    const auto type = in.Read<uint8_t>();
    return {type, std::string(in.ReadText())};
}

PeerValue ReadValue(ByteReader &in) {
    // The cases follow the order of types in PeerValue: an int under key 3 goes out as 3, 2 and
    // then the number. A new type belongs at the end, with a case here and an overload in
    // ValueWriter.
    switch (in.Read<uint8_t>()) {
    case 0: return in.Read<uint8_t>() != 0;
    case 1: return in.Read<uint8_t>();
    case 2: return in.Read<int>();
    case 3: return std::string(in.ReadText());
    case 4: return ReadRecord(in);
    case 5: {
        std::vector<PeerRecord> list;
        // Stops at the first failure, so a large count with no data behind it doesn't fill the
        // list.
        for (int left = in.Read<uint16_t>(); left > 0 && !in.Failed(); --left) list.push_back(ReadRecord(in));
        return list;
    }
    }
    in.Fail();
    return false;
}

} // namespace

std::string PeerMessage::Write() const {
    ByteWriter out;
    out.Write(Code);
    out.Write(uint8_t(Values.size()));
    for (const auto &[key, value] : Values) {
        out.Write(key);
        out.Write(uint8_t(value.index()));
        std::visit(ValueWriter{out}, value);
    }
    return out.Bytes();
}

std::optional<PeerMessage> PeerMessage::Read(std::string_view bytes) {
    ByteReader in(bytes);
    PeerMessage message{in.Read<uint8_t>(), {}};
    for (int left = in.Read<uint8_t>(); left > 0 && !in.Failed(); --left) {
        const auto key = in.Read<uint8_t>();
        message.Values[key] = ReadValue(in);
    }
    // Bytes left over also make it no message.
    if (in.Failed() || in.Left()) return {};
    return message;
}

std::string PeerFrame::Write() const {
    ByteWriter out;
    out.Write(uint32_t(Content.size()));
    out.Write(uint8_t(Is));
    out.WriteRaw(Content);
    return out.Bytes();
}

std::optional<PeerFrame> PeerFrameReader::Next() {
    if (mIsBroken || mBytes.size() < HeadSize) return {};
    ByteReader in(mBytes);
    const size_t length = in.Read<uint32_t>();
    const auto kind = PeerFrame::Kind(in.Read<uint8_t>());
    // Judged from the head alone, so a length of 65537 is refused before its content is gathered.
    // Once set, this stays, and no further frame is cut.
    mIsBroken = length > LongestFrame || kind > PeerFrame::Kind::Goodbye;
    // Nothing is taken out until the frame is whole: a length of 3 needs 8 bytes, and with 7 of
    // them the next call starts over from the head.
    if (mIsBroken || in.Left() < length) return {};
    PeerFrame frame{kind, std::string(in.ReadRaw(length))};
    mBytes.erase(0, HeadSize + length);
    return frame;
}

} // namespace Engine
