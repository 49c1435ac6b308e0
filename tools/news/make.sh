#!/bin/bash
# Writes an edition of the news into its picture, in every language: tools/news/make.sh v137
# Needs ImageMagick, and the fonts of the game.
set -e
cd "$(dirname "$0")"
edition=$1 fonts=/usr/share/fonts/truetype room=500 # pixels for a line
gold='#E8B85A' light='#F6F1E6'

line() { # FONT SIZE COLOUR TOP TEXT: smaller, where it is too wide
    convert -background none -fill "$3" -font "$1" -pointsize "$2" "label:$5" -resize "${room}x>" \
        "$folder/line.png"
    convert "$folder/picture.png" "$folder/line.png" -geometry "+64+$4" -composite "$folder/picture.png"
}

folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
while IFS='|' read -r language new title first second third; do
    case $language in
    '#'* | '') continue ;;
    Thai) bold=noto/NotoSansThaiUI-Bold plain=noto/NotoSansThaiUI-Regular ;;
    Korean) bold=nanum/NanumBarunGothicBold plain=nanum/NanumBarunGothic ;;
    *) bold=manrope/Manrope-ExtraBold plain=manrope/Manrope-Medium ;;
    esac
    convert "$edition.jpg" "$folder/picture.png"
    line $fonts/$bold.ttf 30 "$gold" 190 "$new"
    line $fonts/$bold.ttf 112 "$light" 222 "$title"
    line $fonts/$plain.ttf 37 "$light" 379 "$first"
    line $fonts/$plain.ttf 37 "$light" 435 "$second"
    line $fonts/$plain.ttf 37 "$light" 491 "$third"
    pictures=../../content/server/images/popupnews/$language
    [ -L "$pictures" ] && rm "$pictures"
    mkdir -p "$pictures"
    convert "$folder/picture.png" -quality 90 "$pictures/$edition.jpg"
done <"$edition.txt"
