#!/bin/bash
# Draws the player whose parts light up for what he wears: content/pictures/silhouette, the body and one picture for
# each part, all of one size, to lie over each other. Needs ImageMagick.
cd "$(dirname "$0")/../.." || exit 1
folder=content/pictures/silhouette work=$(mktemp -d) parts=(CueStick Glove Glass Watch Chalk)
trap 'rm -r "$work"' EXIT
mkdir -p $folder

mask() { # name, what is white in it; places are those of a picture of 330 x 600
    convert -size 990x1800 xc:black -fill white -stroke none -draw "scale 3,3 $2" -colorspace gray "$work/$1.png"
}
line() { # name, its way, width
    mask "$1" "fill none stroke white stroke-width $3 stroke-linecap round stroke-linejoin round path '$2'"
}
cut() { # name, what is taken away, with so many pixels around it
    convert "$work/$1.png" \( "$work/$2.png" -morphology dilate "disk:$3" -negate \) -compose multiply -composite \
        "$work/$1.png"
}
together() { # name, others
    local name=$1
    shift
    convert "${@/#/$work/}" -background black -compose lighten -flatten "$work/$name.png"
}

mask torso "path 'M 132,112 L 132,136 C 122,150 78,152 58,176 C 48,190 54,214 66,236 L 86,330 L 78,430 L 84,600
    L 139,600 L 149,456 L 159,600 L 214,600 L 220,430 L 212,330 L 232,236 C 244,214 250,190 240,176
    C 220,152 176,150 166,136 L 166,112 Z'"
mask head "path 'M 149,20 C 176,20 188,42 186,68 C 184,96 168,124 149,124 C 130,124 114,96 112,68 C 110,42 122,20 149,20 Z'"
line left 'M 66,190 C 50,230 40,262 46,300 L 114,330' 32
line right 'M 232,190 C 246,228 254,268 250,306 L 284,248' 32
mask CueStick "path 'M 285.5,8 L 290.5,8 L 296,590 L 280,590 Z'"
mask Glove "path 'M 268,224 C 266,212 274,206 284,206 L 298,206 C 308,206 312,212 312,220 L 312,250 C 312,262 304,268 294,268
    L 284,272 L 270,262 Z'"
line fingers 'M 290,221 L 314,221 M 290,236 L 314,236 M 290,251 L 314,251' 2.5
mask Glass "path 'M 108,63 L 190,63 L 190,69 L 108,69 Z' roundrectangle 115,59 146,84 10,10 roundrectangle 152,59 183,84 10,10"
line Watch 'M 85,299 L 71,331' 13
mask dial "circle 78,315 78,300"
line hands 'M 78,306 L 78,315 L 84,318' 2.5
mask Chalk "path 'M 110,280 L 128,272 L 146,280 L 146,302 L 128,311 L 110,302 Z'"
line edges 'M 110,280 L 128,289 L 146,280 M 128,289 L 128,311' 2.5
together Watch Watch.png dial.png
cut Watch hands 0
cut Glove fingers 0
cut Chalk edges 0
cut CueStick Glove 12

mask below "rectangle 0,232 330,600" # the shoulders
for arm in left right; do
    convert "$work/$arm.png" "$work/below.png" -compose multiply -composite "$work/$arm-below.png"
    cut torso $arm-below 13
done
together body torso.png head.png left.png right.png
for part in "${parts[@]}"; do cut body $part 11; done

show() { # mask, colour at the top, at the bottom, how strong; fades out towards the feet
    convert -size 330x600 "gradient:$2-$3" \( "$work/$1.png" \( -size 990x1100 xc:white -size 990x700 gradient:white-black \
        -append \) -compose multiply -composite -resize 330x600 -evaluate multiply "$4" \) -alpha off \
        -compose copy_opacity -composite "$work/$1-shown.png"
}
together parts "${parts[@]/%/.png}"
show body '#F5F0E6' '#F5F0E6' .2
show parts '#F5F0E6' '#F5F0E6' .36
convert "$work/body-shown.png" "$work/parts-shown.png" -composite -depth 8 -strip $folder/Body.png
for part in "${parts[@]}"; do
    convert "$work/$part.png" -morphology dilate disk:6 -blur 0x24 "$work/glow.png"
    show glow '#E9BE6A' '#E9BE6A' .55
    show "$part" '#FFDD92' '#E0AC50' 1
    convert "$work/glow-shown.png" "$work/$part-shown.png" -composite -depth 8 -strip "$folder/$part.png"
done
