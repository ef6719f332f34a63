# Writes a header that changes with the text of the library's sources.
file(GLOB sources ${FOLDER}/*.cpp ${FOLDER}/*.h)
foreach(source ${sources})
  file(SHA256 ${source} hash)
  string(APPEND all ${hash})
endforeach()
string(SHA256 version "${all}")
file(WRITE ${VERSION} "#pragma once\nnamespace art {\ninline constexpr char version[] = \"${version}\";\n}  // namespace art\n")
