#!/bin/bash
# Draws the signs of a pad's buttons into content/pictures/pad, named as HotKey names them. Needs ImageMagick.
cd "$(dirname "$0")/../.." || exit 1
font=$(fc-match -f '%{file}' 'sans:bold')
sign() { # name, shape, what stands on it
    convert -size 256x256 xc:none -fill '#F5F0E6' -stroke '#0A1012' -strokewidth 14 -draw "$2" \
        -font "$font" -pointsize "$4" -fill '#0A1012' -stroke none -gravity center -annotate +0+0 "$3" \
        -resize 72x72 -depth 8 -strip "content/pictures/pad/$1.png"
}
arrow() { # name, its points
    convert -size 256x256 xc:none -fill '#F5F0E6' -stroke '#0A1012' -strokewidth 14 -draw "$round" \
        -fill '#0A1012' -stroke none -draw "polygon $2" -resize 72x72 -depth 8 -strip "content/pictures/pad/$1.png"
}
round='circle 128,128 128,12' wide='roundrectangle 12,52 244,204 44,44'
mkdir -p content/pictures/pad
sign Submit "$round" A 150
sign Back "$round" B 150
sign Info "$round" X 150
sign Option "$round" Y 150
sign LeftShoulder "$wide" L1 120
sign RightShoulder "$wide" R1 120
sign LeftThumbstickButton "$round" L3 112
sign RightThumbstickButton "$round" R3 112
sign LeftTrigger "$wide" L2 120
sign RightTrigger "$wide" R2 120
ways='polygon 128,24 152,50 104,50 polygon 128,232 152,206 104,206'
ways="$ways polygon 24,128 50,104 50,152 polygon 232,128 206,104 206,152"
sign RightThumbstick "$round fill #0A1012 stroke none $ways" R 128
arrow DpadUp '128,66 190,172 66,172'
arrow DpadDown '128,190 190,84 66,84'
arrow DpadLeft '66,128 172,66 172,190'
arrow DpadRight '190,128 84,66 84,190'
arrow Menu '72,76 184,76 184,98 72,98 72,117 184,117 184,139 72,139 72,158 184,158 184,180 72,180'
