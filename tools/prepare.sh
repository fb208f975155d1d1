# Functions for ./play, ./test and some scripts in tools/: they install what is missing, compile, and build the content. Source this file
# from the top folder.
# If a step fails, its last message says so in plain words.

# Advice at the end of some error messages: the step may have failed because a power cut has damaged the build.
damaged="If you have changed nothing, delete the folder build and start again."

say() { printf '%s\n' "$*"; }
stop() {
  printf '%s\n' "$*" >&2
  exit 1
}

. "${BASH_SOURCE[0]%/*}/packages.sh"

# quietly LOG NOUN PATTERN COMMAND...: runs a command whose output goes to LOG. Shows only its progress: the number of lines that match
# PATTERN.
quietly() {
  local log=$1 noun=$2 pattern=$3 count=0 last=$SECONDS line status
  shift 3
  { "$@" 2>&1 < /dev/null; echo "status $?"; } | {
    status=1
    while IFS= read -r line; do
      case $line in "status "*) status=${line#status } ;; *) printf '%s\n' "$line" >> "$log" ;; esac
      [[ $line =~ $pattern ]] || continue
      count=$((count + 1))
      if [ -t 1 ]; then printf '\r  %s %s' "$count" "$noun"
      elif [ $((SECONDS - last)) -ge 20 ]; then last=$SECONDS; say "  $count $noun"; fi
    done
    if [ -t 1 ]; then printf '\r\033[K'; fi
    exit "$status"
  }
}

# Pictures and fonts come as npm packages. node_modules/.complete is written last, so an interrupted installation starts again.
install_pictures() {
  local want
  want=$(cat package.json package-lock.json | cksum)
  [ "$(cat node_modules/.complete 2> /dev/null)" != "$want" ] || return 0
  : > build/npm.log
  say "Downloading pictures and fonts."
  quietly build/npm.log "files" 'http fetch' npm ci --ignore-scripts --no-audit --no-fund --loglevel=http ||
    stop "The pictures and fonts could not be downloaded. Is there a network connection? npm's output is in build/npm.log."
  printf '%s\n' "$want" > node_modules/.complete
}

# compile PRESET TARGET...: builds the targets in build/PRESET.
compile() {
  local folder=build/$1 preset=$1 fresh=() jobs memory version emptied
  shift
  # Build files contain their own path, the version of cmake and what it found. After a move or an upgrade, start anew.
  version=$(cmake --version | sed -nE '1s/.* ([0-9]+\.[0-9]+).*/\1/p')
  if ! grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$folder/CMakeCache.txt" || ! grep -qsF "CMake Version $version" "$folder/build.ninja"; then
    rm -rf "$folder"
  fi
  # After a power cut, new files may be empty, but ninja considers them finished. Delete them, except in run/, where the tests leave empty
  # files. Then run cmake again, because some of the deleted files may belong to it.
  emptied=$(find "$folder" -path "$folder/run" -prune -o -type f -empty -print -exec rm {} + 2> /dev/null) || true
  if [ -n "${installed_some-}" ]; then fresh=(--fresh); fi
  if [ ! -f "$folder/build.ninja" ] || [ CMakePresets.json -nt "$folder/build.ninja" ] || [ -n "${installed_some-}$emptied" ]; then
    say "Preparing the build."
    cmake --preset "$preset" "${fresh[@]}" > build/configure.log 2>&1 || {
      tail -n 20 build/configure.log >&2
      stop "The build could not be prepared. The whole output is in build/configure.log."
    }
  fi
  # Run only as many compilers as fit into memory: each needs up to a gigabyte.
  memory=$(awk '/^MemAvailable/ { print int($2 / 1000000) }' /proc/meminfo)
  jobs=$(nproc)
  if [ "$memory" -lt "$jobs" ]; then jobs=$((memory > 0 ? memory : 1)); fi
  NINJA_STATUS='[%f of %t] ' ninja -C "$folder" -j "$jobs" "$@" || stop "The game could not be compiled. The errors are above. $damaged"
}

build_content() {
  "$1/tidemill-content" content build/content || stop "The content could not be built. The errors are above. $damaged"
}

prepare() {
  mkdir -p build 2> /dev/null && [ -w build ] || stop "This folder is not writable: $PWD"
  if command -v apt-get > /dev/null; then
    # shellcheck disable=SC2046 # one word for each package
    install_packages $(< tools/packages.txt)
  elif ! command -v cmake > /dev/null || ! command -v ninja > /dev/null || ! command -v npm > /dev/null; then
    stop "This system has no apt-get. Install the packages that tools/packages.txt lists; your system may have other names for them."
  fi
  install_pictures
}
