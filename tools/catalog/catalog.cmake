# Gathers the templates and data files that lie beside the code and in content/, and lists everything in the asset
# folder in catalog.txt: address, path, size. What is in templates/ and data/ goes by its bare name.

function(copy_all folder)
  file(MAKE_DIRECTORY ${assets}/${folder})
  foreach(source ${ARGN})
    cmake_path(GET source FILENAME name)
    file(COPY_FILE ${source} ${assets}/${folder}/${name} ONLY_IF_DIFFERENT)
  endforeach()
endfunction()

file(GLOB_RECURSE templates ${project}/src/*.xml)
copy_all(templates ${templates} ${project}/content/styles.xml)
file(GLOB data ${project}/content/config/*.json)
copy_all(data ${data})

file(GLOB_RECURSE files RELATIVE ${assets} ${assets}/*)
list(REMOVE_ITEM files catalog.txt NOTICE)
set(catalog "")
foreach(path ${files})
  if(path MATCHES "(^|/)\\.")
    continue()
  endif()
  string(REGEX REPLACE "\\.[a-z0-9]+$" "" address ${path})
  string(REGEX REPLACE "^(templates|data)/" "" address ${address})
  file(SIZE ${assets}/${path} size)
  string(APPEND catalog "${address}\t${path}\t${size}\n")
endforeach()
file(CONFIGURE OUTPUT ${assets}/catalog.txt CONTENT "${catalog}" @ONLY)
