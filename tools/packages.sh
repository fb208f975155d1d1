# Functions that install Debian packages. tools/prepare.sh sources this file.

missing_packages() {
  local installed name
  installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' 2>/dev/null | sed -n 's/^installed //p')
  for name; do
    # If node comes from another source, npm may come with it, and Debian's npm would conflict with that node.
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
    # While another installation runs, apt's package lists are locked: try again.
    if ! tail -n 3 build/install.log | grep -q 'lock' || [ $((tries += 1)) -gt 60 ]; then return 1; fi
    sleep 5
  done
}

# install_packages NAME...: installs those that are missing.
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
    # The package lists may be missing or old: update them.
    update_lists && apt_install $missing || {
      why=$(grep -m1 'Failed to fetch' build/install.log || grep -m1 '^E: ' build/install.log || tail -n1 build/install.log)
      stop "The packages could not be installed (${why#[EW]: }). Is there a network connection? The whole output is in build/install.log."
    }
  fi
  installed_some=1
}
apt_install() { quietly build/install.log "steps" '^(Get:|Unpacking|Setting up)' apt install --no-install-recommends --no-remove "$@"; }
