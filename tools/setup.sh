# What the commands of the root folder share. Source it: it goes to the root folder and stops at the first error.
set -euo pipefail
here=$PWD
cd "$(dirname "${BASH_SOURCE[0]}")/.."
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

fail() { echo "$1" >&2; exit 1; }

# need PACKAGE…: installs the Debian packages that are missing
need() {
  command -v dpkg-query >/dev/null || return 0 # no Debian: what is missing will say so itself
  local installed missing=() as_root=()
  installed=" $(dpkg-query -W -f='${Package}:${db:Status-Status} ' "$@" 2>/dev/null || true)"
  for package; do [[ $installed == *" $package:installed "* ]] || missing+=("$package"); done
  (( ${#missing[@]} )) || return 0
  if (( EUID != 0 )); then
    command -v sudo >/dev/null || fail "Please install these Debian packages, then try again: ${missing[*]}"
    as_root=(sudo)
  fi
  echo "Installing ${missing[*]}" >&2
  "${as_root[@]}" apt-get update -qq
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qq -y --no-install-recommends "${missing[@]}" >/dev/null
}

# alone COMMAND…: waits until nothing else is built here, because two builds would write the same files
alone() (
  if command -v flock >/dev/null; then
    exec 9< tools/setup.sh # A lock on a file of the build would keep the SDK out.
    flock -n 9 || { echo "Waiting for another build to end" >&2; flock 9; }
  fi
  "$@"
)

# sdk build|publish PROJECT [OPTION…]: says nothing unless it fails
sdk() {
  local output
  command -v dotnet >/dev/null || fail "Please install the .NET 10 SDK: https://dot.net"
  command -v npm >/dev/null || need nodejs npm
  output=$(dotnet "$@" -v q 2>&1 9<&-) || fail "$(grep -E 'error|warning' <<< "$output" | sort -u || echo "$output")"
}

# release PROJECT: compiles it to machine code in PROJECT/bin/publish, so that a start doesn't wait for the JIT.
# Does nothing if no file has changed: comparing files is much faster than asking the SDK.
release() {
  local files known="$1/bin/published-files"
  files=$(find . \( -name bin -o -name obj -o -name node_modules -o -name artifacts -o -name '.git*' \) -prune \
    -o -type f -printf '%p %s %T@\n' | sort | sha1sum)
  [[ ! -f $known || $(< "$known") != "$files" ]] || return 0
  echo "Building ${1##*/}, which takes a few minutes the first time" >&2
  sdk publish "$1" -c Release -p:PublishReadyToRun=true -o "$1/bin/publish"
  echo "$files" > "$known"
}

# build_game: sets $game and goes back to where the player stands, from where paths in the options lead
build_game() {
  alone release src/Desktop
  game=$PWD/src/Desktop/bin/publish/Tidewood
  cd "$here"
}

# on_screen COMMAND…: runs it on the player's screen, or on a virtual one where there is none
on_screen() {
  need libgl1 libgl1-mesa-dri libglx-mesa0 libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6
  if [[ -n ${DISPLAY:-} ]]; then "$@"; return; fi
  need xvfb xauth
  xvfb-run -a -s "-screen 0 1280x720x24" "$@"
}
