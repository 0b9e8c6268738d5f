# The declaration files (*.pkg) below a folder become source files that bind the target's classes to scripts. All
# files of one folder make a module, which `eng::binding::open<Folder>` opens.
function(script_bindings target folder)
    file(GLOB_RECURSE files CONFIGURE_DEPENDS ${folder}/*.pkg)
    set(modules)
    foreach(file ${files})
        cmake_path(GET file STEM name)
        cmake_path(GET file PARENT_PATH module)
        cmake_path(GET module FILENAME module)
        list(APPEND modules ${module})
        string(APPEND parts_${module} "ScriptModule ${module}_${name}();\n")
        string(APPEND calls_${module} "${module}_${name}(), ")
        set(output ${CMAKE_BINARY_DIR}/bindings/${module}_${name}.cpp)
        add_custom_command(OUTPUT ${output} DEPENDS ${file} ${CMAKE_SOURCE_DIR}/engine/script/bindings.lua
            COMMAND tolua++5.1 -L ${CMAKE_SOURCE_DIR}/engine/script/bindings.lua -n ${module} -o ${output} ${file})
        target_sources(${target} PRIVATE ${output})
    endforeach()
    list(REMOVE_DUPLICATES modules)
    foreach(module ${modules})
        set(output ${CMAKE_BINARY_DIR}/bindings/${module}.cpp)
        file(GENERATE OUTPUT ${output} CONTENT "#include \"script/ScriptClass.h\"
namespace eng::binding {
${parts_${module}}void open${module}(lua_State* state) {
    const ScriptModule modules[] = {${calls_${module}}};
    ScriptClasses::of(state).open(modules);
}
}
")
        target_sources(${target} PRIVATE ${output})
    endforeach()
endfunction()

# Puts LuaSocket's scripts, which are installed beside its library, into the target: `luaSocketScripts` lists them.
function(luasocket_scripts target)
    set(folder /usr/share/lua/5.1)
    set(entries)
    foreach(module ltn12 mime socket socket.ftp socket.headers socket.http socket.smtp socket.tp socket.url)
        string(REPLACE "." "/" file ${module})
        set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${folder}/${file}.lua)
        file(READ ${folder}/${file}.lua text)
        string(APPEND entries "    {\"${module}\", R\"lua(${text})lua\"},\n")
    endforeach()
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/bindings/LuaSocketScripts.cpp @ONLY CONTENT
"#include \"script_bridge/LuaModules.h\"
const std::pair<const char*, std::string_view> luaSocketScripts[] = {
@entries@    {},
};
")
    target_sources(${target} PRIVATE ${CMAKE_BINARY_DIR}/bindings/LuaSocketScripts.cpp)
endfunction()
