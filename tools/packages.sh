# Functions that install Debian packages. tools/prepare.sh sources this file.
# A need is the name of a package, or alternatives such as a|b. If none of them is installed, apt prefers the first.
# In tools/packages.txt, pkg-config comes first, because apt leaves it out if it already installs pkgconf for another need.

# missing_packages NEED...: prints the needs that no installed package meets.
missing_packages() {
  local installed need name
  # Packages can provide others: libsdl2-compat-dev provides libsdl2-dev. Leave out packages of a second architecture.
  installed=$(dpkg-query -W -f='${db:Status-Status} ${Architecture} ${Package} ${Provides}\n' 2> /dev/null |
    sed -nE "s/,|\([^)]*\)//g; s/^installed (all|$(dpkg --print-architecture)) //p" | tr '\n' ' ')
  for need; do
    # If node comes from another source, npm may come with it, and Debian's npm would conflict with that node.
    if [ "$need" = npm ] && command -v npm > /dev/null; then continue; fi
    for name in ${need//|/ }; do
      case " $installed" in *" $name "*) continue 2 ;; esac
    done
    printf '%s ' "$need"
  done
}

apt() {
  local options=(-o DPkg::Lock::Timeout=300 -o Acquire::Retries=2 -o Acquire::http::Timeout=30 -o Acquire::https::Timeout=30)
  # Nobody can answer dpkg's questions about settings that the user has changed: keep them.
  options+=(-o Dpkg::Options::=--force-confold)
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive LC_ALL=C apt-get -y "${options[@]}" "$@"
}
simulate() { LC_ALL=C apt-get -s satisfy --no-install-recommends "$@" 2>&1; }

update_lists() {
  local tries=0
  until quietly build/install.log "lists" '^(Get|Hit):' apt update; do
    # While another installation runs, apt's package lists are locked: try again.
    if ! tail -n 3 build/install.log | grep -q 'lock' || [ $((tries += 1)) -gt 60 ]; then return 1; fi
    sleep 5
  done
}

# plan_installation NEED...: sets `plan` to arguments with which apt meets the needs and removes no package.
plan_installation() {
  local release output removed
  kept=()
  # Packages that match a library from backports are only in backports.
  for release in "" "*-backports"; do
    while plan=(${release:+-t "$release"} "${kept[@]}" "$@") && output=$(simulate "${plan[@]}"); do
      removed=$(sed -n 's/^Remv \([^ ]*\).*/\1/p' <<< "$output")
      [ -n "$removed" ] || return 0
      # apt takes the first alternative of a dependency even if it excludes an installed package. Make that package a need, too: if it comes
      # before the others, apt keeps it and takes the next alternative.
      case " ${kept[*]} " in *" ${removed%%$'\n'*} "*) break ;; esac
      mapfile -t -O "${#kept[@]}" kept <<< "$removed"
    done
  done
  plan=("$@")
  return 1
}

# obstacle NEED...: after plan_installation has failed, prints which installed packages are in the way, and what helps.
obstacle() {
  local output names name
  names=$(simulate --ignore-hold "${kept[@]}" "$@" | sed -nE 's/^(Inst|Remv) ([^ ]+) \[.*/\2/p' | grep -xF "$(apt-mark showhold)" | paste -sd ' ')
  if [ -n "$names" ]; then
    say "They need other versions of packages that are on hold: $names. To end the hold, ${run}apt-mark unhold $names"
    return
  fi

  output=$(simulate "${kept[@]}" "$@")
  names=$(installed_among 's/^ *([^ ]+) : Conflicts: ([^ ]+) .*/\1\n\2/p' <<< "$output")
  [ -n "$names" ] || names=$(for name in "${kept[@]}"; do simulate "$name" "$@" > /dev/null || say "$name"; done | paste -sd ' ')
  if [ -n "$names" ]; then
    say "They can't be installed beside $names. If you don't need $names, ${run}apt-get remove $names"
    return
  fi

  printf '%s\n' "$output" >> build/install.log
  # From Debian 13 on, apt has a second solver, which explains more.
  output+=$(simulate -o APT::Solver=3.0 "${kept[@]}" "$@")
  names=$(installed_among 's/.*Depends: ([^ ]+) \(.* but [0-9].* is to be installed$/\1/p; s/^ +[12]\. ([^:]+):.* as a downgrade because:$/\1/p' <<< "$output")
  [ -z "$names" ] || say "They don't match the installed versions of $names. Did you remove the source of these versions, such as backports, from apt?"
}
# installed_among EXPRESSION: prints the installed packages among the names that sed finds.
installed_among() {
  sed -nE "$1" | xargs -r dpkg-query -W -f='${db:Status-Status} ${Package}\n' 2> /dev/null | sed -n 's/^installed //p' | sort -u | paste -sd ' '
}

# carry_out_plan NEED...: fails only if a need is still missing afterwards, because apt also fails if it can't configure another package.
carry_out_plan() {
  : > build/install.log
  quietly build/install.log "steps" '^(Get:|Unpacking|Setting up)' apt satisfy --no-install-recommends --no-remove "${plan[@]}" || [ -z "$(missing_packages "$@")" ]
}

# install_packages NEED...: installs what is missing, and removes nothing.
install_packages() {
  local missing kept=() plan=() root=() run="run: " why=
  read -ra missing <<< "$(missing_packages "$@")"
  [ "${#missing[@]}" -gt 0 ] || return 0
  if [ "$(id -u)" -ne 0 ]; then
    if command -v sudo > /dev/null && say "Some packages are missing; sudo may ask for your password to install them." && { sudo -n true 2> /dev/null || sudo -v; }; then
      root=(sudo) run="run: sudo "
    else
      run="run as root (su -): "
      plan_installation "${missing[@]}" || why=$(obstacle "${missing[@]}")
      [ -z "$why" ] || stop "The missing packages can't be installed. $why"
      stop "You can't use sudo here. To install the missing packages, ${run}apt-get update; apt-get satisfy --no-install-recommends --no-remove$(printf ' %q' "${plan[@]}")"
    fi
  fi

  say "Installing ${#missing[@]} packages: ${missing[*]}"
  installed_some=1
  plan_installation "${missing[@]}" && carry_out_plan "${missing[@]}" && return
  # The package lists may be missing or old: update them and try again.
  : > build/install.log
  update_lists || true
  if plan_installation "${missing[@]}"; then
    carry_out_plan "${missing[@]}" && return
  else
    why=$(obstacle "${missing[@]}")
    [ -z "$why" ] || stop "The missing packages can't be installed. $why"
  fi
  why=$({ grep -m1 'Failed to fetch' build/install.log || grep -m1 -e '^dpkg: error' -e '^E: ' build/install.log || tail -n 1 build/install.log; } |
    sed -E 's/^[EW]: //; s/[. ]+$//')
  why="The packages could not be installed ($why)."
  if grep -qiE 'Failed to fetch.*(resolv|connect)' <<< "$why"; then why+=" Is there a network connection?"; fi
  stop "$why The whole output is in build/install.log."
}
