# Shared by ./play, ./serve and ./test: sees to it that the machine has what the game needs.
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1
# The game compares texts alike everywhere, and an unpacked SDK needs no language packages then.
export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

installed() { [ "$(dpkg-query -W -f='${db:Status-Status}' "$1" 2>/dev/null)" = installed ]; }
# Not by "| grep -q": it stops listening at the first match, and a program that is cut off counts as failed.
offered() { [[ $(apt-cache show "$1" 2>/dev/null) == *$'\nFilename:'* ]]; }
has_sdk() { [[ $'\n'$(dotnet --list-sdks 2>/dev/null) == *$'\n10.'* ]]; }
has_sound() { installed libasound2 || installed libasound2t64; }

# Installs the SDK and the packages named, on Debian and Ubuntu; "window" stands for what a window with drawing and sound needs.
# Where it can't, it tells what to do and fails.
install_missing() {
  command -v apt-get >/dev/null || return 0
  local package missing=() silent=
  if [ "${1:-}" = window ]; then
    shift
    set -- libgl1 libgl1-mesa-dri libxi6 "$@"
    has_sound || silent=yes
  fi
  # The SDK fetches packages over encrypted links; with the certificates comes OpenSSL.
  for package in ca-certificates "$@"; do
    installed "$package" || missing+=("$package")
  done
  has_sdk && [ -z "$silent" ] && [ ${#missing[@]} = 0 ] && return 0

  local root=
  [ "$(id -u)" = 0 ] && root=yes && apt-get update -qq >/dev/null
  has_sdk || ! offered dotnet-sdk-10.0 || missing+=(dotnet-sdk-10.0)
  [ -z "$silent" ] || missing+=("$(offered libasound2t64 && echo libasound2t64 || echo libasound2)")
  [ ${#missing[@]} = 0 ] && return 0
  if [ -z "$root" ]; then
    echo "Something is missing. Run this first: sudo apt-get install ${missing[*]}" >&2
    return 1
  fi
  echo "Installing ${missing[*]}"
  DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null && return 0
  echo "They can't be installed from here. Install them by hand: ${missing[*]}" >&2
  return 1
}

need_sdk() {
  has_sdk && return 0
  echo "The .NET 10 SDK is missing. Install it, so that 'dotnet --list-sdks' shows a version 10, and try again." >&2
  return 1
}

# Builds a folder's program, unless it stands here and no source has come, gone or changed since.
build() {
  local built=$1/obj/built sources
  sources="$PWD $(find Directory.* global.json content src tools \( -name obj -o -name bin \) -prune -o -type f -print | LC_ALL=C sort | cksum)"
  if [ ! -f "$2" ]; then
    echo "Building the game. The first time takes a few minutes."
  elif [ "$(cat "$built" 2>/dev/null)" != "$sources" ] || [ ! -d artifacts/content/Packaged ] ||
    [ -n "$(find Directory.* global.json content src tools \( -name obj -o -name bin \) -prune -o -type f -newer "$built" -print -quit)" ]; then
    echo "Building what has changed."
  else
    return 0
  fi
  # Two who build at once would write the same files: one waits.
  {
    ! command -v flock >/dev/null || flock 9
    # What changes meanwhile is built the next time.
    mkdir -p "$1/obj" && echo "$sources" >"$built.next"
    dotnet msbuild "$1" -restore -nologo -v:quiet -p:Configuration=Release 9>&- && mv "$built.next" "$built" && return 0
  } 9<.
  echo "The build failed." >&2
  return 1
}
