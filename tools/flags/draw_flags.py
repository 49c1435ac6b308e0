#!/usr/bin/env python3
"""Draws the flags that flags.txt describes: content/server/images/flags/square/*.png, the same on every run. The
neutral one is the game's own.

    tools/flags/draw_flags.py

Other flags in that folder stay as they are. Which countries players are from stands in
content/server/countries.txt.
"""

import struct
import zlib
from math import acos, cos, degrees, hypot, radians, sin
from pathlib import Path

HERE = Path(__file__).resolve().parent
CONTENT = HERE.parents[1] / "content"
FOLDER, NEUTRAL = CONTENT / "server/images/flags/square", CONTENT / "pictures/people/flag.png"
SIZE = 96  # pixels
ROWS = 5  # of samples in a pixel; across it is exact

COLOURS = {"black": "101010", "blue": "0b4ea2", "brown": "8a5a2b", "green": "00843d", "grey": "9a9a9a",
           "maroon": "8a1538", "navy": "012169", "orange": "f77f00", "red": "d21034", "sky": "4aa5dc",
           "white": "ffffff", "yellow": "fcd116"}

# The right half of a bird with two heads, from its middle, as wide as 1 with the other half.
BIRD = [(0, -.29), (.05, -.37), (.11, -.45), (.18, -.47), (.24, -.42), (.29, -.38), (.21, -.35), (.17, -.29),
        (.21, -.24), (.32, -.34), (.45, -.29), (.4, -.21), (.47, -.16), (.38, -.11), (.45, -.03), (.34, -.01),
        (.37, .08), (.26, .05), (.18, .11), (.26, .21), (.16, .18), (.09, .24), (.13, .34), (0, .4)]


# ---- Shapes: what they take from flags.txt, and the polygons that they give. Angles are degrees: 0 points to
# the right, 90 down.

def at(x, y, radius, angle):
    return x + radius * cos(radians(angle)), y + radius * sin(radians(angle))


def arc(x, y, radius, begin=0, end=360):
    return [at(x, y, radius, begin + (end - begin) * i / 48) for i in range(49)]


def box(x, y, width, height):
    return [[(x, y), (x + width, y), (x + width, y + height), (x, y + height)]]


def poly(*numbers):
    return [list(zip(numbers[::2], numbers[1::2]))]


def mirror(*numbers):  # the right half of something in the middle, from above
    right = poly(*numbers)[0]
    return [right + [(100 - x, y) for x, y in reversed(right)]]


def disc(x, y, radius):
    return [arc(x, y, radius)]


def half(x, y, radius, turn):  # of a disc, the upper one when it isn't turned
    return [arc(x, y, radius, 180 + turn, 360 + turn)]


def ring(x, y, radius, width):
    return [arc(x, y, radius + width / 2) + arc(x, y, radius - width / 2, 360, 0)]


def moon(x, y, radius, turn=0):  # open to the right
    hole, shift = radius * .8, radius * .34
    tip = degrees(acos((shift ** 2 + radius ** 2 - hole ** 2) / (2 * shift * radius)))
    inner = degrees(acos((radius * cos(radians(tip)) - shift) / hole))
    middle = at(x, y, shift, turn)
    return [arc(x, y, radius, turn + tip, turn + 360 - tip) + arc(*middle, hole, turn + 360 - inner, turn + inner)]


def star(x, y, radius, points=5, turn=0):
    inner = {5: .382, 6: .577, 7: .5, 8: .6}.get(points, .7)
    return [[at(x, y, radius * (inner if i % 2 else 1), turn - 90 + 180 / points * i)
             for i in range(int(points) * 2)]]


def stars(x, y, radius, size, count, begin=-90, end=270):  # around a point
    steps = count if end - begin == 360 else count - 1
    return [star(*at(x, y, radius, begin + (end - begin) * i / steps), size)[0] for i in range(int(count))]


def pentagram(x, y, radius, width):
    return line(width, *(number for i in range(6) for number in at(x, y, radius, -90 + 144 * i)))


def rays(x, y, count):
    share = 360 / count / 4
    return [[(x, y), at(x, y, 90, 360 / count * i - share), at(x, y, 90, 360 / count * i + share)]
            for i in range(int(count))]


def line(width, *numbers):  # through points
    points, parts = poly(*numbers)[0], []
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        across = width / 2 / hypot(bx - ax, by - ay)
        dx, dy = (ay - by) * across, (bx - ax) * across
        parts.append([(ax + dx, ay + dy), (bx + dx, by + dy), (bx - dx, by - dy), (ax - dx, ay - dy)])
    return parts


def fall(width):  # from the upper left to the lower right corner
    return line(width, -50, -50, 150, 150)


def rise(width):
    return line(width, -50, 150, 150, -50)


def saltire(width):
    return fall(width) + rise(width)


def cross(x, y, width):
    return box(x - width / 2, 0, width, 100) + box(0, y - width / 2, 100, width)


def plus(x, y, size, width):
    return box(x - width / 2, y - size / 2, width, size) + box(x - size / 2, y - width / 2, size, width)


def hoist(depth):  # a triangle on the left side
    return poly(0, 0, depth, 50, 0, 100)


def teeth(short, long, count):  # a jagged strip on the left side
    step = 100 / count
    edge = [corner for i in range(int(count)) for corner in ((short, i * step), (long, (i + .5) * step))]
    return [[(0, 0)] + edge + [(short, 100), (0, 100)]]


def shield(x, y, width, height):
    w, h = width / 2, height / 2
    return poly(x - w, y - h, x + w, y - h, x + w, y + h * .2, x + w * .7, y + h * .7, x, y + h,
                x - w * .7, y + h * .7, x - w, y + h * .2)


def eagle(x, y, width):
    right = [(x + dx * width, y + dy * width) for dx, dy in BIRD]
    return [right + [(2 * x - px, py) for px, py in reversed(right)]]


def stripes(weights, upright):
    begin, share = 0, 100 / sum(weights)
    for weight in weights:
        length = weight * share
        yield box(begin, 0, 100 - begin, 100) if upright else box(0, begin, 100, 100 - begin)
        begin += length


# ---- Drawing

class Canvas:
    def __init__(self):
        self.pixels = [(0, 0, 0)] * (SIZE * SIZE)

    def paint(self, colour, polygons, part=100):  # within the upper left part of the square
        rgb = bytes.fromhex(COLOURS.get(colour, colour))
        cover = {}
        for polygon in polygons:
            self.measure([(x * SIZE / 100, y * SIZE / 100) for x, y in polygon], part * SIZE / 100, cover)
        for i, share in cover.items():
            share = min(share, 1)
            self.pixels[i] = tuple(old + (new - old) * share for old, new in zip(self.pixels[i], rgb))

    @staticmethod
    def measure(polygon, end, cover):
        edges = list(zip(polygon, polygon[1:] + polygon[:1]))
        for row in range(int(end * ROWS)):
            y = (row + .5) / ROWS
            hits = sorted(ax + (y - ay) * (bx - ax) / (by - ay)
                          for (ax, ay), (bx, by) in edges if (ay <= y) != (by <= y))
            for left, right in zip(hits[::2], hits[1::2]):
                left, right = max(left, 0), min(right, end)
                for x in range(int(left), min(int(right) + 1, SIZE) if right > left else 0):
                    i = row // ROWS * SIZE + x
                    cover[i] = cover.get(i, 0) + (min(right, x + 1) - max(left, x)) / ROWS

    def draw(self, shape):
        kind, *words = shape.split()
        if kind in "hv":
            bands = [(word.split("*") + ["1"])[:2] for word in words]
            weights = [float(weight) for _, weight in bands]
            for (colour, _), band in zip(bands, stripes(weights, kind == "v")):
                self.paint(colour, band)
        elif kind == "jack":  # the Union Jack, in the upper left quarter
            for colour, polygons in (("navy", box(0, 0, 50, 50)),
                                     ("white", line(11, -9, -9, 59, 59) + line(11, -9, 59, 59, -9)),
                                     ("red", line(4, -9, -9, 59, 59) + line(4, -9, 59, 59, -9)),
                                     ("white", cross(25, 25, 16)), ("red", cross(25, 25, 9))):
                self.paint(colour, polygons, 50)
        else:
            self.paint(words[0], globals()[kind](*map(float, words[1:])))

    def png(self):
        pixels = [tuple(round(value / 5) * 5 if 0 < value < 255 else value for value in map(round, pixel))
                  for pixel in self.pixels]
        palette = sorted(set(pixels))

        def chunk(kind, data):
            return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))

        few = len(palette) <= 256
        place = {pixel: bytes([i]) if few else bytes(pixel) for i, pixel in enumerate(palette)}
        rows = (b"\0" + b"".join(place[pixel] for pixel in pixels[y * SIZE:(y + 1) * SIZE]) for y in range(SIZE))
        header = struct.pack(">IIBBBBB", SIZE, SIZE, 8, 3 if few else 2, 0, 0, 0)
        colours = chunk(b"PLTE", b"".join(map(bytes, palette))) if few else b""
        return (b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", header) + colours +
                chunk(b"IDAT", zlib.compress(b"".join(rows), 9)) + chunk(b"IEND", b""))


def main():
    for flag in (HERE / "flags.txt").read_text().splitlines():
        if not flag or flag.startswith("#"):
            continue
        country, shapes = flag.split(": ")
        canvas = Canvas()
        for shape in shapes.split("; "):
            canvas.draw(shape)
        file = NEUTRAL if country == "Unknown" else FOLDER / f"{country}.png"
        file.write_bytes(canvas.png())


if __name__ == "__main__":
    main()
