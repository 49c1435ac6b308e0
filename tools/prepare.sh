# For ./play, ./test and ./bench: installs what is missing, then builds. Source it in the project's folder.
#     build PRESET TARGET...      into build/PRESET

as_root() { # one line of commands: su asks for the password each time
    if [ "$(id -u)" = 0 ]; then
        sh -c "$1"
    elif command -v sudo >/dev/null && sudo -p "Your password: " true; then # not everybody may
        sudo sh -c "$1"
    else
        echo "This needs the password of root."
        su -c "$1"
    fi
}

install_missing() { # looks again only after packages have changed
    local known=build/packages.known purpose packages package here missing=
    [ $known -nt /var/lib/dpkg/status ] && [ $known -nt tools/packages.txt ] && return
    while IFS=: read -r purpose packages; do
        here=
        for package in $packages; do
            dpkg-query -W -f '${db:Status-Abbrev}' "$package" 2>/dev/null | grep -q ^ii || here="$here $package"
        done
        [ -z "$here" ] && continue
        [ -z "$missing" ] && echo "The game needs Debian packages that are missing:"
        echo "  $purpose:$here"
        missing="$missing$here"
    done < <(grep -v '^#' tools/packages.txt)
    if [ -n "$missing" ]; then
        echo "They will be installed now."
        : >build/packages.log # takes what the packages say, but not the question for the password
        as_root "{ apt-get update -qq; apt-get install -y -qq --no-install-recommends $missing; } \
            >>build/packages.log 2>&1" || {
            tail build/packages.log
            return 1
        }
    fi
    touch $known
}

show_progress() { # one line that counts, and whatever is no progress
    local line counted=
    while IFS= read -r line; do
        case $line in
        '['[0-9]*) [ -t 2 ] && printf '\r\033[KBuilding the game %s' "${line%% *}" && counted=1 ;;
        "ninja: no work"* | "ninja: Entering"* | "-- "*) ;; # also what a new configuration says
        FAILED:*) line=${line:0:200} ;;& # it names all that would have been made
        *) printf '%s%s\n' "${counted:+$'\n'}" "$line" && counted= ;;
        esac
    done
    printf '%s' "${counted:+$'\r\033[K'}"
}

# A build is of use until its folder, its compiler or a package that it was made with changes. Files of packages
# keep old dates, so that ninja doesn't see the change; the list of them is new.
is_of_use() {
    local begun=build/$1/begun
    [ "$(cat "$begun" 2>/dev/null)" = "$PWD" ] &&
        [ -z "$(find CMakePresets.json /var/lib/dpkg/info/*-dev*.list -newer "$begun")" ]
}

build_alone() {
    local preset=$1
    shift
    install_missing || { echo "Not all packages could be installed." >&2; exit 1; }
    if ! is_of_use "$preset"; then
        rm -rf "build/$preset"
        mkdir "build/$preset"
        echo "$PWD" >"build/$preset/begun"
    fi
    if [ ! -f "build/$preset/build.ninja" ]; then
        [ "$preset" = play ] && echo "Building the game. This takes a few minutes." >&2
        cmake --preset "$preset" >build/cmake.log 2>&1 || { cat build/cmake.log >&2; exit 1; }
    fi
    ninja -C "build/$preset" "$@" 2>&1 | show_progress >&2
    [ "${PIPESTATUS[0]}" = 0 ] || { echo "The build failed." >&2; exit 1; }
}

build() { # one at a time
    mkdir -p build
    {
        flock -n 9 || { echo "The game is being built already: waiting until that is done." >&2; flock 9; }
        build_alone "$@"
    } 9>"build/$1.lock"
}
