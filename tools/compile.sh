#!/bin/sh
# The compiler launcher: ccache, set up so that all work trees and clones of the project share their results.
#   compile.sh SOURCE_ROOT COMPILER ARGUMENT...
export CCACHE_BASEDIR="$1" CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
export CCACHE_DEPEND=1  # preprocessing a file to look it up would take longer than compiling it
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
# With its heap in huge pages, the compiler has far fewer page faults and takes about 30% less time.
export GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=0x4000000:glibc.malloc.mmap_threshold=0x2000000
shift

case " $* " in
  *" -emit-pch "*) ;;
  *) exec ccache "$@" ;;
esac

# A precompiled header holds absolute paths, so it is never cached and its bytes differ between trees. ccache compares
# the ".sum" file beside it instead: a digest of the headers that it was made of.
"$@" || exit
while [ "$1" != -MF ]; do shift; done
sed 's/.*://; s/\\$//' "$2" | xargs cat | sha256sum > "${2%.d}.sum"
