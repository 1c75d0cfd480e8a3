# Writes the accessors of one sheet of texts: cmake -DSHEET=.../button.csv -DHEADER=.../button.h -P accessors.cmake
get_filename_component(sheet ${SHEET} NAME_WE)
file(READ ${SHEET} text)

# What is left of each line is its key: other quoted parts are texts and may hold anything.
string(REGEX REPLACE "[];[]" "" text "\n${text}")
string(REGEX REPLACE "\n\"([^\",\n]*)\"," "\n\\1," text "${text}")
string(REGEX REPLACE "\"[^\"]*\"" "" text "${text}")
string(REGEX MATCHALL "\n[^,\n]+," keys "${text}")
list(POP_FRONT keys)  # the head line

set(header "// Made from Localization/en/${sheet}.csv.\n#pragma once\n\n")
string(APPEND header "#include \"game/localization_catalogue/text_key.h\"\n\nnamespace Drevan::L::${sheet} {\n")
foreach(key ${keys})
  string(REGEX REPLACE "[\n,]" "" key "${key}")
  string(STRIP "${key}" name)
  string(APPEND header "inline constexpr TextKey ${name}{\"${sheet}\", \"${key}\"};\n")
endforeach()
string(APPEND header "}  // namespace Drevan::L::${sheet}\n")

# A text that changes under its key rebuilds nothing.
if(EXISTS ${HEADER})
  file(READ ${HEADER} before)
endif()
if(NOT header STREQUAL before)
  file(WRITE ${HEADER} "${header}")
endif()
