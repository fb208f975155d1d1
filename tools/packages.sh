# Functions that install Debian packages. tools/prepare.sh sources this file.
# A need is the name of a package, or alternatives such as a|b. If none of them is installed, apt prefers the first.

# missing_packages NEED...: prints the needs that no installed package meets.
missing_packages() {
  local installed need
  # Packages can provide others: libsdl2-compat-dev provides libsdl2-dev. Leave out packages of a second architecture.
  installed=$(dpkg-query -W -f='${db:Status-Status} ${Architecture} ${Package} ${Provides}\n' 2> /dev/null |
    sed -nE "s/,|\([^)]*\)//g; s/^installed (all|$(dpkg --print-architecture)) //p" | tr ' ' '\n')
  for need; do
    # If node comes from another source, npm may come with it, and Debian's npm would conflict with that node.
    if [ "$need" = npm ] && command -v npm > /dev/null; then continue; fi
    grep -qxE "${need//+/[+]}" <<< "$installed" || printf '%s ' "$need"
  done
}

# plan_installation NEED...: sets `plan` to arguments with which apt meets the needs and, if possible, removes no package.
plan_installation() {
  local release removed kept=()
  # Packages that match a library from backports are only in backports.
  for release in "" "*-backports"; do
    for _ in 1 2 3; do
      plan=(${release:+-t "$release"} "${kept[@]}" "$@")
      removed=$(apt-get -s satisfy --no-install-recommends "${plan[@]}" 2> /dev/null | sed -n 's/^Remv \([^ ]*\).*/\1/p') || break
      [ -n "$removed" ] || return 0
      # apt takes the first alternative of a dependency even if it excludes an installed package. Make that package a need, too: if it comes
      # before the others, apt keeps it and takes the next alternative. A few rounds are enough, and more may never end.
      mapfile -t -O "${#kept[@]}" kept <<< "$removed"
    done
  done
  plan=("$@")
}

# apt ARGUMENT...: runs apt-get as root, and waits while another program installs packages.
apt() {
  local program
  # Nobody can answer dpkg's questions about settings that the user has changed: keep them.
  until quietly build/install.log "steps" '^(Get:|Unpacking|Setting up)' \
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive APT_LISTBUGS_FRONTEND=none LC_ALL=C apt-get -y -o Dpkg::Options::=--force-confold "$@"; do
    grep -q "Could not get lock" build/install.log || return 1
    # The message ends with the program's name: "It is held by process 4711 (synaptic)". Delete all lines about the lock, so that neither the
    # next try nor a later error shows them again.
    program=$(sed -n 's/.*Could not get lock.*process [0-9]*//p' build/install.log)
    [ -n "${waiting-}" ] || say "Another program is installing packages$program. Waiting until it ends."
    waiting=1
    sed -i '/ lock/d' build/install.log || return 1
    sleep 2
  done
}

# install_packages NEED...: installs what is missing, and removes nothing.
install_packages() {
  local missing answer plan root=() waiting
  read -ra missing <<< "$(missing_packages "$@")"
  [ "${#missing[@]}" -gt 0 ] || return 0
  if [ "$(id -u)" -ne 0 ]; then
    # With -n, sudo reports whether this user may use it, without asking for the password.
    if ! answer=$(LC_ALL=C sudo -nv 2>&1) && [[ $answer != *"password is required"* ]]; then
      plan_installation "${missing[@]}"
      stop "Some packages are missing, and you can't use sudo here. Run this command, which needs root's password, and start again afterwards:
su - -c \"apt-get update; apt-get satisfy --no-install-recommends --no-remove$(printf ' %q' "${plan[@]}")\""
    fi
    say "Some packages are missing; sudo may ask for your password to install them."
    sudo true || stop "sudo needs the password with which you log in. It stays invisible while you type. Start again for another try."
    root=(sudo)
  fi

  say "Installing ${#missing[@]} packages: ${missing[*]}"
  installed_some=1
  : > build/install.log
  apt check || true # The plan depends on the installed packages: wait until they don't change any more.
  apt update -o Acquire::Retries=0 || true # with retries, an unreachable source would take minutes
  plan_installation "${missing[@]}"
  # apt also fails if it can't configure another package.
  apt satisfy --no-install-recommends --no-remove "${plan[@]}" || [ -z "$(missing_packages "${missing[@]}")" ] ||
    stop "The packages could not be installed. If there is a network connection, apt's last errors say why. Its whole output is in build/install.log.
$(awk '!/^ / { wanted = /^[EW]: |^dpkg: error|REMOVED|unmet/ } wanted' build/install.log | tail -n 15)"
}
