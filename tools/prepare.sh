# Functions for ./play, ./test and some scripts in tools/: they install what is missing, compile, and build the content. Source this file
# from the top folder, with pipefail set.
# If a step fails, its last message says so in plain words.

# Advice at the end of some error messages: the step may have failed because a power cut has damaged the build.
damaged="If you have changed nothing, delete the folder build and start again."

# An old library in LD_LIBRARY_PATH would keep npm and the game from starting.
unset LD_LIBRARY_PATH
if [ ! -d "${TMPDIR-}" ] || [ ! -w "${TMPDIR-}" ]; then unset TMPDIR; fi

say() { printf '%s\n' "$*"; }
stop() {
  local free place
  printf '%s\n' "$*" >&2
  # Look for less than 200 MB: a program has up to 150 MB, which are free again after its link step has failed.
  df -m --output=avail,target . "${TMPDIR:-/tmp}" / 2> /dev/null | while read -r free place; do
    if [ "$free" -lt 200 ] 2> /dev/null; then say "The disk is full: only $free MB are free in $place. The first start needs up to 2.5 GB."; break; fi
  done >&2
  exit 1
}

# locked ARGUMENT...: whether another process has the lock that these arguments of flock name. If not, takes the lock. Some network drives
# have no locks.
locked() {
  flock -n "$@" 2> /dev/null
  [ $? -eq 1 ]
}

# isolated [NAME=VALUE...] COMMAND...: runs a command with the system's tools and without the user's variables, except those below. Many
# others change what compilers, cmake or the tests do.
isolated() {
  local name kept=()
  for name in $(compgen -e); do
    if [[ $name =~ ^(HOME|USER|LOGNAME|TERM|TMPDIR|TZ|LANG|LANGUAGE|LC_.*|XDG_.*|CCACHE_(DIR|DISABLE|MAXSIZE)|TIDEMILL_.*|.*SAN_OPTIONS)$ ]]; then kept+=("$name=${!name}"); fi
  done
  env -i "${kept[@]}" PATH=/usr/sbin:/usr/bin:/sbin:/bin "$@"
}

. "${BASH_SOURCE[0]%/*}/packages.sh"

# quietly LOG NOUN PATTERN COMMAND...: runs a command whose output goes to LOG. Shows only its progress: the number of lines that match
# PATTERN. Fails if the log can't be written, because then the disk is full, and npm reports success although files are missing.
quietly() {
  local log=$1 noun=$2 pattern=$3 count=0 last=$SECONDS line full=0
  shift 3
  "$@" 2>&1 < /dev/null | {
    while IFS= read -r line; do
      printf '%s\n' "$line" >> "$log" || full=1
      [[ $line =~ $pattern ]] || continue
      count=$((count + 1))
      if [ -t 1 ]; then printf '\r  %s %s' "$count" "$noun"
      elif [ $((SECONDS - last)) -ge 20 ]; then last=$SECONDS; say "  $count $noun"; fi
    done
    if [ -t 1 ]; then printf '\r\033[K'; fi
    exit "$full"
  } 2> /dev/null
}

# Pictures and fonts come as npm packages. node_modules/.complete is written last, so an interrupted installation starts again.
install_pictures() {
  local want
  want=$(cat package.json package-lock.json | cksum)
  [ "$(cat node_modules/.complete 2> /dev/null)" != "$want" ] || return 0
  : > build/npm.log
  say "Downloading pictures and fonts."
  # The user's settings may be needed to reach the network. But they may also name a registry that lacks these packages, or a cache that
  # belongs to root: then try again without them.
  download_pictures || {
    unset "${!npm_config_@}" "${!NPM_CONFIG_@}"
    download_pictures --cache=build/npm --userconfig=build/npmrc --globalconfig=/dev/null
  } && printf '%s\n' "$want" > node_modules/.complete ||
    stop "The pictures and fonts could not be downloaded. Is there a network connection? npm's output is in build/npm.log."
  rm -rf build/npm
}
download_pictures() {
  quietly build/npm.log "files" 'http fetch' npm ci --ignore-scripts --no-audit --no-fund --loglevel=http --fetch-retry-mintimeout=2000 "$@" &&
    ! grep -q ENOSPC build/npm.log # npm only warns if it can't write a file
}

# compile PRESET [TARGET...]: builds the targets in build/PRESET.
compile() {
  local folder=build/$1 preset=$1 want jobs memory
  shift
  # An archive may contain files that are newer than this computer's date. With them, ninja would run cmake again and again.
  # Ignore what this user can't read, such as a drive's lost+found.
  find . -path ./build -prune -o -type f -newermt now -exec touch {} + 2> /dev/null || true
  # The build folder depends on its own path, the version of cmake, the presets, this script and the installed packages. After a power cut,
  # new files may be empty, but ninja considers them finished. In all these cases, start anew: ccache still has the compiled files.
  want=$({ pwd && isolated cmake --version && cat CMakePresets.json tools/prepare.sh; } | cksum)
  if [ "$(cat "$folder/.prepared" 2> /dev/null)" != "$want" ] || [ -n "${installed_some-}$(find "$folder"/{build.ninja,CMakeFiles} -type f -empty)" ]; then
    say "Preparing the build."
    rm -rf "$folder"
    isolated cmake --preset "$preset" > build/configure.log 2>&1 || stop "$(tail -n 20 build/configure.log)
The build could not be prepared. The whole output is in build/configure.log."
    printf '%s\n' "$want" > "$folder/.prepared"
  fi
  # If ccache can't write to its folder, it fails instead of compiling.
  isolated ccache gcc -c build/empty.c -o build/empty.o 2> /dev/null || export CCACHE_DISABLE=1
  # Run only as many compilers as fit into memory: each needs up to a gigabyte. A container may have a limit of its own.
  memory=$(sed -nE 's/^MemAvailable: *(.*) kB/\1000/p; /^[0-9]+$/p' /proc/meminfo /sys/fs/cgroup/memory.max 2> /dev/null | sort -n | head -n 1) || true
  memory=$((memory / 1000000000))
  jobs=$(nproc)
  if [ "$memory" -lt "$jobs" ]; then jobs=$((memory > 0 ? memory : 1)); fi
  isolated NINJA_STATUS='[%f of %t] ' ninja -C "$folder" -j "$jobs" "$@" || stop "The game could not be compiled. The errors are above. $damaged"
}

# Stops if sudo has left files that this user can't change, because the steps below would fail with misleading messages.
check_owner() {
  local place file found places=()
  for place in "$PWD/build" "$PWD/node_modules" "${XDG_DATA_HOME:-${HOME-}/.local/share}/tidemill" "${XDG_STATE_HOME:-${HOME-}/.local/state}/tidemill"; do
    file=$(find -H "$place" -path '*/build/elsewhere' -prune -o ! -type l ! -writable ! -user "$(id -u)" -print -quit 2> /dev/null) || true
    if [ -n "$file" ]; then places+=("$place") found=${found-$file}; fi
  done
  [ -z "${found-}" ] || stop "$found belongs to $(stat -Lc %U "$found"), perhaps because the game was started with sudo. Run this command, then start again:
sudo chown -RH $(id -u)$(printf ' %q' "${places[@]}")"
}

prepare() {
  # In WSL, PATH also contains folders of Windows' drives, such as /mnt/c. Leave them out, because Windows' npm may not work in Linux.
  PATH=$(tr : '\n' <<< "$PATH" | grep -v '^/mnt/./' | paste -sd :)
  if command -v apt-get > /dev/null; then
    # shellcheck disable=SC2046 # one word for each package
    install_packages $(< tools/packages.txt)
  elif ! isolated sh -c 'command -v cmake && command -v ninja' > /dev/null || ! command -v npm > /dev/null; then
    stop "This system has no apt-get. Install the packages that tools/packages.txt lists; your system may have other names for them."
  fi
  install_pictures
}

# update PRESET [TARGET...]: installs what is missing, and builds the targets and the content.
update() {
  # With these characters in its path, cmake or ccache fail.
  local unusable=$'[][;$"<>|\\\n]' copy="Copy it into your home folder, and start the copy."
  [[ ! $PWD =~ $unusable ]] || stop "The build can't handle the character ${BASH_REMATCH[0]} in the path of this folder. Rename the folder: $PWD"
  [ -w . ] || stop "This folder is not writable: $PWD. $copy"
  check_owner
  mkdir -p build
  # Two starts at the same time would damage each other's files. Only this subshell and the commands in it have the lock, not the game.
  (
    trap 'exit 130' INT # after Ctrl+C, ninja fails as after an error
    if locked 9; then
      say "Another terminal is installing or building the game. Waiting until it has finished."
      flock 9
    fi
    # Most USB sticks, and Windows' folders in WSL, refuse to change permissions. Then cmake fails, or programs can't run.
    { install -m 664 /dev/null build/empty.c && chmod +x build/empty.c && [ -x build/empty.c ]; } 2> /dev/null ||
      stop "The game can't be built in this folder: $PWD. $copy"
    prepare
    compile "$@"
    "build/$1/tidemill-content" content build/content || stop "The content could not be built. The errors are above. $damaged"
  ) 9> build/lock
}
