# What the commands of the root folder share. Source it: it goes to the root folder and stops at the first error.
set -euo pipefail
here=$PWD
cd "$(dirname "${BASH_SOURCE[0]}")/.."
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

# The Debian packages that a window needs, here or on a virtual screen. A build adds its own, so that all are asked for
# at once, before it.
packages=(libgl1 libgl1-mesa-dri libglx-mesa0 libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6)
[[ -n ${DISPLAY:-} ]] || packages+=(xvfb xauth)

fail() { echo "$1" >&2; exit 1; }
offline() { fail "Packages have to be fetched, but the internet can't be reached. Please connect, then try again."; }
not_ours() { fail "You may not write to $1. Does that belong to somebody else?"; }

# need PACKAGE…: installs the Debian packages that are missing, and never removes any
need() (
  [[ -f /etc/debian_version ]] || return 0 # Elsewhere, what is missing will say so itself.
  local installed missing=() as_root=() log
  installed=" $(dpkg-query -W -f='${Package}:${db:Status-Status} ' "$@" 2>/dev/null || true)"
  for package; do # While the system updates a package, it is there, but not configured yet.
    [[ $installed =~ " $package:"(installed|unpacked|half-configured|triggers-) ]] || missing+=("$package")
  done
  (( ${#missing[@]} )) || return 0
  (( EUID == 0 )) || as_root=(sudo)
  echo "Installing what is missing: sudo apt install --no-install-recommends ${missing[*]}" >&2
  echo "This takes some minutes, and more while the system updates itself. Ctrl+C ends it." >&2
  log=$(mktemp)
  trap 'rm "$log"' EXIT
  # Ctrl+C ends the download. What is being installed goes on in a session of its own: half of it would be broken.
  # Even if it reached no server, apt would try each package again and again, and wait for a name server every time.
  "${as_root[@]}" sh -c '
    install="apt-get install -qq -y --no-remove --no-install-recommends -o DPkg::Lock::Timeout=900" refusal=1
    export DEBIAN_FRONTEND=noninteractive
    case $(LC_ALL=C RES_OPTIONS=timeout:1 apt-get update -q 2>&1) in
      *Hit:* | *Get:*) ;;
      *resolv* | *onnect*) install="$install --no-download" refusal=9 ;; # They may have been fetched before.
    esac
    $install --download-only "$@" || exit $refusal
    setsid -w $install "$@" >/dev/null 2>&1 &
    wait $! || exit
    case " $* " in *" openbox "*) # It would start in place of the window manager that the player has.
      update-alternatives --remove x-window-manager /usr/bin/openbox
      update-alternatives --remove x-session-manager /usr/bin/openbox-session
    esac' apt "${missing[@]}" &>"$log" || {
    local status=$?
    (( status != 9 )) || offline
    (( status < 128 )) || exit 130
    grep '^E:' "$log" | tail -n 1 >&2 || true
    fail "That didn't work. Please run the command above yourself, as root if you have no sudo, then try again."
  }
)

# alone COMMAND…: waits until nothing else is built here, because two builds would write the same files
alone() (
  if command -v flock >/dev/null; then
    exec 9< tools/setup.sh # A lock on a file of the build would keep the SDK out.
    flock -n 9 || { echo "Waiting for another build to end" >&2; flock 9; }
  fi
  "$@"
)

# sdk build|publish PROJECT [OPTION…]: says what is missing, or what is wrong with the code
sdk() {
  local output
  [[ $'\n'$(dotnet --list-sdks 2>/dev/null) == *$'\n10.'* ]] || fail "Please install the .NET 10 SDK: https://dot.net"
  command -v npm >/dev/null || packages+=(ca-certificates nodejs npm)
  need "${packages[@]}" || exit
  command -v npm >/dev/null || fail "Please install Node.js with npm."
  echo "Building ${2##*/}, which takes a few minutes the first time" >&2
  if output=$(dotnet "$@" -v q 2>&1 9<&-); then
    [[ $1 == publish ]] || grep ' warning ' <<< "$output" | sort -u >&2 || true
    return
  fi
  case $output in
    *"No space left"* | *"not enough space"* | *ENOSPC*) fail "The disk is full. Please make room, then try again." ;;
    *"Read-only file system"* | *" denied"* | *EACCES*)
      [[ $output =~ "path '"([^\']+) ]] || true
      not_ours "${BASH_REMATCH[1]:-all files of $PWD and $HOME}" ;;
    *NU1301* | *ENOTFOUND* | *EAI_AGAIN* | *ECONNREFUSED* | *ETIMEDOUT*) offline ;;
  esac
  fail "$(grep -E 'error|Please' <<< "$output" | sort -u || echo "$output")"
}

# release PROJECT [FOLDER…]: compiles it and what it uses to machine code in PROJECT/bin/publish, so that a start
# doesn't wait for the JIT. Does nothing if only comments have changed: comparing files is much faster than asking the
# SDK. Changed content is just copied.
release() {
  local target=$1/bin/publish code known=$1/bin/published-code place program
  code=$(find src tools ./*.props ./*.json "${@:2}" \
    \( -name bin -o -name obj -o -name '*.sh' -o -name '*.md' \) -prune -o -type f -print0 |
    LC_ALL=C sort -z | xargs -0 grep -aHv '^ *//' | sha1sum)
  [[ ! -f $known || $(< "$known") != "$code" ]] || ! diff -rq -x '*.md' content "$target/content" >/dev/null || return 0
  for place in "$1" "$1/bin" "$target"; do
    [[ -w $place || ! -e $place ]] || not_ours "$PWD/$place"
  done
  for program in /proc/[0-9]*/exe; do # Writing over it may end it, and a second start only brings it to the front.
    [[ ! $program -ef $target/Tidewood ]] ||
      fail "Tidewood is still open, in its old version. Please close it, then start the new one."
  done
  if [[ ! -f $known || $(< "$known") != "$code" ]]; then
    rm -f "$known" # A build that is broken off leaves a mixture.
    # Build servers would keep their memory while the game runs.
    sdk publish "$1" --disable-build-servers -c Release -p:PublishReadyToRun=true -o "$target"
    echo "$code" > "$known"
  fi
  rm -rf "$target/content"
  cp -r content "$target"
  git rev-parse --short=8 HEAD > "$target/commit" 2>/dev/null || true # a download without history has none
}

# build_game OPTION…: sets $game and goes back to where the player stands, from where paths in the options lead
build_game() {
  [[ " $* " != *" --help "* && " $* " != *" -h "* ]] || exec cat src/Desktop/usage.txt
  alone release src/Desktop
  game=$PWD/src/Desktop/bin/publish/Tidewood
  cd "$here"
}

# on_screen COMMAND…: runs it on the player's screen, or on a virtual one where there is none
on_screen() {
  need "${packages[@]}" || exit
  if [[ -n ${DISPLAY:-} ]]; then "$@"; else xvfb-run -a -s "-screen 0 1280x720x24" "$@"; fi
}
