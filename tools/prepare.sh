# What ./play and ./test share: install what is missing, compile, build the content. Sourced from the top folder.
# Every step that fails ends with one plain sentence.

# Ends the messages of steps that fail when a power cut has damaged what was built.
damaged="If you have changed nothing, delete the folder build and start again."

say() { printf '%s\n' "$*"; }
stop() {
  printf '%s\n' "$*" >&2
  exit 1
}

# Runs a command whose output goes to a log, and shows only how far it is.
# quietly LOG NOUN PATTERN COMMAND...: counts the lines that match the pattern.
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

missing_packages() {
  local installed name
  installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' 2>/dev/null | sed -n 's/^installed //p')
  for name; do
    # Another source's node may bring npm along; Debian's npm would then not fit beside it.
    if [ "$name" = npm ] && command -v npm > /dev/null; then continue; fi
    case $'\n'$installed$'\n' in *$'\n'"$name"$'\n'*) ;; *) printf '%s ' "$name" ;; esac
  done
}

apt() {
  local lock=(-o DPkg::Lock::Timeout=300 -o Acquire::Retries=2 -o Acquire::http::Timeout=30 -o Acquire::https::Timeout=30)
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive LC_ALL=C apt-get -y "${lock[@]}" "$@"
}

update_lists() {
  local tries=0
  until quietly build/install.log "lists" '^(Get|Hit):' apt update; do
    # Another program that is installing right now holds the lists for a while.
    if ! tail -n 3 build/install.log | grep -q 'lock' || [ $((tries += 1)) -gt 60 ]; then return 1; fi
    sleep 5
  done
}

# install_packages NAME...
install_packages() {
  local missing root=() why
  missing=$(missing_packages "$@")
  [ -n "$missing" ] || return 0
  missing=${missing% }
  if [ "$(id -u)" -ne 0 ]; then
    command -v sudo > /dev/null || stop "Some packages are missing and there is no sudo to install them. As root, run: apt-get install $missing"
    say "Some packages are missing; sudo may ask for your password to install them."
    sudo -n true 2> /dev/null || sudo -v || stop "Without sudo the missing packages can't be installed. As root, run: apt-get install $missing"
    root=(sudo)
  fi
  : > build/install.log
  say "Installing $(wc -w <<< "$missing") packages: $missing"
  # shellcheck disable=SC2086 # one word for each package
  if ! { compgen -G '/var/lib/apt/lists/*Packages*' > /dev/null && apt_install $missing; }; then
    # The lists are missing or old.
    update_lists && apt_install $missing || {
      why=$(grep -m1 'Failed to fetch' build/install.log || grep -m1 '^E: ' build/install.log || tail -n1 build/install.log)
      stop "The packages could not be installed (${why#[EW]: }). Is the network there? All of it stands in build/install.log."
    }
  fi
  installed_some=1
}
apt_install() { quietly build/install.log "steps" '^(Get:|Unpacking|Setting up)' apt install --no-install-recommends --no-remove "$@"; }

# Pictures and fonts come as npm packages. The mark is written last, so a broken install starts again.
install_pictures() {
  local want
  want=$(cat package.json package-lock.json | cksum)
  [ "$(cat node_modules/.complete 2> /dev/null)" != "$want" ] || return 0
  : > build/npm.log
  say "Fetching pictures and fonts."
  quietly build/npm.log "files" 'http fetch' npm ci --ignore-scripts --no-audit --no-fund --loglevel=http ||
    stop "The pictures and fonts could not be fetched. Is the network there? What npm said stands in build/npm.log."
  printf '%s\n' "$want" > node_modules/.complete
}

# compile PRESET TARGET...
compile() {
  local folder=build/$1 preset=$1 fresh=() jobs memory version emptied
  shift
  # Build files know their own place and the cmake that made them, with what it found then: after a move or an upgrade they start anew.
  version=$(cmake --version | sed -nE '1s/.* ([0-9]+\.[0-9]+).*/\1/p')
  if ! grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$folder/CMakeCache.txt" || ! grep -qsF "CMake Version $version" "$folder/build.ninja"; then
    rm -rf "$folder"
  fi
  # A power cut leaves files that were just written empty, and ninja takes them for finished. Some may be cmake's, which then runs
  # again. In run/ the tests leave empty ones.
  emptied=$(find "$folder" -path "$folder/run" -prune -o -type f -empty -print -exec rm {} + 2> /dev/null) || true
  if [ -n "${installed_some-}" ]; then fresh=(--fresh); fi
  if [ ! -f "$folder/build.ninja" ] || [ CMakePresets.json -nt "$folder/build.ninja" ] || [ -n "${installed_some-}$emptied" ]; then
    say "Preparing the build."
    cmake --preset "$preset" "${fresh[@]}" > build/configure.log 2>&1 || {
      tail -n 20 build/configure.log >&2
      stop "The build could not be prepared; all of it stands in build/configure.log."
    }
  fi
  # A compiler takes up to a gigabyte.
  memory=$(awk '/^MemAvailable/ { print int($2 / 1000000) }' /proc/meminfo)
  jobs=$(nproc)
  if [ "$memory" -lt "$jobs" ]; then jobs=$((memory > 0 ? memory : 1)); fi
  NINJA_STATUS='[%f of %t] ' ninja -C "$folder" -j "$jobs" "$@" || stop "The game could not be compiled; what is wrong stands above. $damaged"
}

build_content() {
  "$1/tidemill-content" content build/content || stop "The content could not be built; what is wrong stands above. $damaged"
}

prepare() {
  mkdir -p build 2> /dev/null && [ -w build ] || stop "Nothing can be written into $PWD."
  if command -v apt-get > /dev/null; then
    # shellcheck disable=SC2046 # one word for each package
    install_packages $(< tools/packages.txt)
  elif ! command -v cmake > /dev/null || ! command -v ninja > /dev/null || ! command -v npm > /dev/null; then
    stop "There is no apt-get here: install what tools/packages.txt lists, by the names that your system has for it."
  fi
  install_pictures
}
