# Writes HEADER with the constant CONSTANT: one digest of the files in SOURCES.
set(digests "")
foreach(source IN LISTS SOURCES)
  file(SHA1 ${source} digest)
  string(APPEND digests ${digest})
endforeach()
string(SHA1 digest "${digests}")
file(WRITE ${HEADER} "#pragma once\ninline constexpr const char* ${CONSTANT} = \"${digest}\";\n")
