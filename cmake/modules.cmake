# A module is a folder below src/. Every .cpp in it belongs to it, without being listed anywhere:
#   name.cpp        the library
#   name_test.cpp   the module's one test program
#   name_bench.cpp  ./bench
#   main.cpp        a program, listed in src/CMakeLists.txt
# The whole object files are linked, so that a class that only registers itself is never dropped.
#
#   client_module(ui DEPENDS core LIBS Freetype::Freetype)
#
# DEPENDS names modules below this one; LIBS are outside libraries, seen by this module's .cpp files only. TEST_PARTS
# runs the tests of a module that take long as so many programs at a time.
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

# The standard library's headers cost a small file two thirds of its compile time, so they are compiled once. Files
# include what they use all the same.
set(standard_headers <algorithm> <array> <atomic> <chrono> <cmath> <condition_variable> <coroutine> <cstdint> <cstring>
    <deque> <exception> <functional> <map> <memory> <mutex> <optional> <set> <span> <sstream> <string> <string_view>
    <thread> <typeinfo> <unordered_map> <utility> <variant> <vector>)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/precompiled.cpp CONTENT "")
add_library(precompiled OBJECT ${CMAKE_BINARY_DIR}/precompiled.cpp)
target_precompile_headers(precompiled PRIVATE ${standard_headers})
add_library(precompiled_tests OBJECT ${CMAKE_BINARY_DIR}/precompiled.cpp)
target_link_libraries(precompiled_tests PRIVATE GTest::gtest GTest::gmock)
target_precompile_headers(precompiled_tests PRIVATE ${standard_headers} <gtest/gtest.h> <gmock/gmock.h>)
# What is tested is optimised; the tests themselves aren't, which halves the time they take to compile.
target_compile_options(precompiled_tests PRIVATE -O0)
# Each names the folder it was made in, so it doesn't come from the compiler cache: that folder may be gone.
set_target_properties(precompiled precompiled_tests PROPERTIES CXX_COMPILER_LAUNCHER "")

# The path is relative to the build folder, where compilers run, so that the compiler cache serves every checkout. It
# takes the .sum in place of the precompiled file.
function(client_use_precompiled target precompiled)
    set(file CMakeFiles/${precompiled}.dir/cmake_pch.hxx.pch)
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${file}.sum CONTENT "${precompiled} ${standard_headers}")
    target_compile_options(${target} PRIVATE $<$<COMPILE_LANGUAGE:CXX>:SHELL:-include-pch ${file}>)
    # A dependency of the targets alone lets compilers start too early.
    get_target_property(sources ${target} SOURCES)
    set_property(SOURCE ${sources} APPEND PROPERTY OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${file})
endfunction()

# Unity build: the compiler reads some files at once, and what they include a single time, which takes a third of the
# time. So static names of a module may not clash, unless it is made of SEPARATE_FILES. Tests are compiled file by file,
# and so is all of a debug build, for editors, and of a phone build, which finds missing includes.
set(files_at_once 16)
if(SANITIZE)
    # An edit is seen sooner in its test.
    set(files_at_once 8)
endif()
function(client_compile_together target)
    set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE ${files_at_once})
    # What files wait for isn't handed on to those that include them.
    get_target_property(sources ${target} SOURCES)
    list(GET sources 0 first)
    get_source_file_property(needs ${first} OBJECT_DEPENDS)
    list(LENGTH sources count)
    foreach(first RANGE 0 ${count} ${files_at_once})
        math(EXPR number "${first} / ${files_at_once}")
        set_property(SOURCE ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${target}.dir/Unity/unity_${number}_cxx.cxx
            APPEND PROPERTY OBJECT_DEPENDS ${needs})
    endforeach()
endfunction()

function(client_module path)
    cmake_parse_arguments(ARG "SEPARATE_FILES" "TEST_PARTS" "DEPENDS;LIBS;SOURCES" ${ARGN})
    string(REPLACE "/" "_" name ${path})
    set(folder ${CMAKE_SOURCE_DIR}/src/${path})
    file(GLOB_RECURSE files CONFIGURE_DEPENDS ${folder}/*.cpp)

    set(tests ${files})
    set(benches ${files})
    list(FILTER tests INCLUDE REGEX "_test\\.cpp$")
    list(FILTER benches INCLUDE REGEX "_bench\\.cpp$")
    list(FILTER files EXCLUDE REGEX "(_(test|bench)|/main)\\.cpp$")

    set(needs "")
    foreach(other IN LISTS ARG_DEPENDS)
        string(REPLACE "/" "_" other ${other})
        list(APPEND needs ${other})
    endforeach()

    if(files OR ARG_SOURCES)
        add_library(${name} OBJECT ${files} ${ARG_SOURCES})
        target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
        target_link_libraries(${name} PUBLIC ${needs} PRIVATE ${ARG_LIBS})
        # What was precompiled with sanitizers doesn't fit generated code, which is built without.
        if(NOT ARG_SOURCES)
            client_use_precompiled(${name} precompiled)
            if(NOT CMAKE_BUILD_TYPE STREQUAL Debug AND NOT ARG_SEPARATE_FILES)
                client_compile_together(${name})
            endif()
        endif()
    else()
        add_library(${name} INTERFACE)
        target_include_directories(${name} INTERFACE ${CMAKE_SOURCE_DIR}/src)
        target_link_libraries(${name} INTERFACE ${needs})
    endif()
    set_property(GLOBAL PROPERTY client_module_needs_${name} "${needs}")
    set_property(GLOBAL PROPERTY client_module_libs_${name} "${ARG_LIBS}")

    if(tests)
        add_executable(${name}_tests ${tests})
        client_link_modules(${name}_tests ${name})
        target_link_libraries(${name}_tests PRIVATE GTest::gtest GTest::gmock GTest::gtest_main)
        target_compile_options(${name}_tests PRIVATE -O0)
        client_use_precompiled(${name}_tests precompiled_tests)
        if(NOT ARG_TEST_PARTS)
            add_test(NAME ${name} COMMAND ${name}_tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        else()
            foreach(part RANGE 1 ${ARG_TEST_PARTS})
                math(EXPR index "${part} - 1")
                add_test(NAME ${name}_${part} COMMAND ${name}_tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
                # They take longest, so they begin first.
                set_tests_properties(${name}_${part} PROPERTIES COST 100
                    ENVIRONMENT "GTEST_TOTAL_SHARDS=${ARG_TEST_PARTS};GTEST_SHARD_INDEX=${index}")
            endforeach()
        endif()
    endif()
    set_property(GLOBAL APPEND PROPERTY client_benches ${benches})
    set_property(GLOBAL APPEND PROPERTY client_modules ${name})
endfunction()

# A module of messages: every .proto in its folder becomes a header in the build folder, included like one beside it,
# "backend/schema/player_message.pb.h". The library's own code is neither checked by sanitizers nor for warnings.
function(client_messages path)
    string(REPLACE "/" "_" name ${path})
    set(out ${CMAKE_BINARY_DIR}/messages)
    file(GLOB protos CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${path}/*.proto)
    set(sources "")
    set(headers "")
    foreach(proto IN LISTS protos)
        cmake_path(GET proto STEM stem)
        list(APPEND sources ${out}/${path}/${stem}.pb.cc)
        list(APPEND headers ${out}/${path}/${stem}.pb.h)
    endforeach()
    file(MAKE_DIRECTORY ${out})
    add_custom_command(OUTPUT ${sources} ${headers} DEPENDS ${protos}
        COMMAND protobuf::protoc -I ${CMAKE_SOURCE_DIR}/src --cpp_out ${out} ${protos} VERBATIM)
    set_source_files_properties(${sources} PROPERTIES COMPILE_OPTIONS "-w;-g0;-fno-sanitize=all")
    client_module(${path} ${ARGN} SOURCES ${sources} ${headers})
    target_include_directories(${name} SYSTEM PUBLIC ${out})
endfunction()

# Links modules, all that they depend on and the outside libraries of each into a program.
function(client_link_modules program)
    set(open ${ARGN})
    set(seen "")
    while(open)
        list(POP_FRONT open module)
        if(module IN_LIST seen)
            continue()
        endif()
        list(APPEND seen ${module})
        get_property(needs GLOBAL PROPERTY client_module_needs_${module})
        get_property(libs GLOBAL PROPERTY client_module_libs_${module})
        list(APPEND open ${needs})
        target_link_libraries(${program} PRIVATE ${module} ${libs})
    endwhile()
endfunction()

# The one program of all benchmarks.
function(client_benches)
    get_property(benches GLOBAL PROPERTY client_benches)
    get_property(modules GLOBAL PROPERTY client_modules)
    if(benches)
        add_executable(bench EXCLUDE_FROM_ALL ${benches})
        client_link_modules(bench ${modules})
        target_link_libraries(bench PRIVATE benchmark::benchmark benchmark::benchmark_main)
    endif()
endfunction()
