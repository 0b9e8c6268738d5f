-- Turns a declaration file (*.pkg) into the C++ file that binds its classes to scripts.
--
--   #include "model/item/ItemModel.h"
--   class item::ItemInfo : ValueObjcet, Notification {   // script base first; the others become __Notification__
--       new delete                                       // or new(int, float)
--       create getItemId getNum                          // argument types and defaults are C++'s own
--       setNum(int) setNum(std::string_view)             // an overloaded function names the types of each form
--       items::getRows                                   // a free function, with or without the object first
--       count = getNum                                   // another name for it
--       var name level title = m_title
--       const kMaximum
--   }
--   function openBag
--   const kItemTypeNormal item:: kGradeWhite kGradeBlue  // after "item::" the names stand in that namespace
--
-- tolua++ runs this script when building: tolua++5.1 -L engine/script/bindings.lua -n Module -o out.cpp in.pkg
-- (It reads it as Lua 5.0: the arguments of a variadic function are in `arg`.)

local source, target, module = flags.f, flags.o, flags.n
local includes, callers, classes = {}, {}, {}
local globals = { functions = {}, constants = {} }
local class, lineNumber

local function fail(message)
    io.stderr:write(source, ":", lineNumber, ": error: ", message, "\n")
    os.exit(1)
end

local function lastName(name) return name:match("[%w_]+$") end

-- "name", "name(types)" and "name = value", one after the other
local function items(line)
    return function()
        if not line:match("%S") then return end
        local name, rest = line:match("^%s*([%w_:]+)(.*)$")
        if not name then fail("cannot read '" .. line .. "'") end
        local types, afterTypes = rest:match("^(%b())(.*)$")
        rest = afterTypes or rest
        local value, afterValue = rest:match("^%s*=%s*([%w_:]+)(.*)$")
        line = afterValue or rest
        return name, types and types:sub(2, -2), value
    end
end

-- The struct through which C++ functions of one name are called.
local function caller(kind, name, called)
    local struct = "call_" .. name .. (called and "_" .. called:gsub("::", "_") or "")
    if not callers[struct] then
        callers[struct] = true
        table.insert(callers, ("%s(%s, %s)"):format(kind, struct, name .. (called and ", " .. called or "")))
    end
    return struct
end

local function addFunction(list, self, name, types, value)
    local shown, struct, parameters = lastName(name)
    local called = value or name
    if self and not called:find("::") then
        struct, parameters = caller("SCRIPT_MEMBER", called), ("decltype(parameters(&%s::%s))"):format(self, called)
    else
        struct = caller("SCRIPT_FREE", lastName(called), called)
        parameters = ("Adapter<%s, decltype(&%s)>"):format(self or "void", called)
    end
    if types then parameters = ("Types<%s>"):format(types) end
    if not list[shown] then
        list[shown] = { name = shown, line = lineNumber }
        table.insert(list, list[shown])
    end
    table.insert(list[shown], ("Overload<%s, %s>"):format(struct, parameters))
end

local function addFunctions(list, line, self)
    for name, types, value in items(line) do
        if name == "new" then
            table.insert(class.makers, "Types<lua_State*" .. (types and types ~= "" and ", " .. types or "") .. ">")
        elseif name == "var" or name == "const" then
            fail("'" .. name .. "' begins a line of its own")
        elseif name == "delete" then
            class.deletable = true
        else
            addFunction(list, self, name, types, value)
        end
    end
end

local function addConstants(list, line, scope)
    for name, _, value in items(line) do
        if name:match("::$") then
            scope = name
        else
            table.insert(list, ('{"%s", double(%s)}'):format(lastName(name), value or scope .. name))
        end
    end
end

local function openClass(line)
    local name, bases = line:match("^class%s+([%w_:]+)%s*(.-)%s*{$")
    if not name then fail("expected 'class Name : Base {'") end
    class = { name = name, bases = {}, functions = {}, variables = {}, constants = {}, makers = {} }
    for base in bases:gmatch("[%w_][%w_:]*") do table.insert(class.bases, base) end
    table.insert(classes, class)
end

local function addMember(line)
    local word, rest = line:match("^(%a+)%s*(.*)$")
    if word == "var" then
        for name, _, value in items(rest) do
            local field = ("<%s, &%s::%s>"):format(class.name, class.name, value or name)
            table.insert(class.variables, ('{"%s", getField%s, setField%s}'):format(name, field, field))
        end
    elseif word == "const" then
        addConstants(class.constants, rest, class.name .. "::")
    else
        addFunctions(class.functions, line, class.name)
    end
end

local function read(line)
    line = line:gsub("//.*", ""):match("^%s*(.-)%s*$")
    if line == "" then return end
    local word, rest = line:match("^(#?%a+)%s*(.*)$")
    if word == "#include" then
        table.insert(includes, line)
    elseif line == "}" then
        class = nil
    elseif class then
        addMember(line)
    elseif word == "class" then
        openClass(line)
    elseif word == "const" then
        addConstants(globals.constants, rest, "")
    elseif word == "function" then
        addFunctions(globals.functions, rest)
    else
        fail("expected class, function or const")
    end
end

local out = {}
local function emit(format, ...) table.insert(out, format:format(unpack(arg))) end

local function functionEntries(list, self)
    local entries = {}
    for _, forms in ipairs(list) do
        table.insert(entries, ('\n#line %d "%s"\n    {"%s", function<%s, %s>}'):format(
            forms.line, source, forms.name, self, table.concat(forms, ", ")))
    end
    return entries
end

local function emitTable(kind, name, entries)
    if #entries == 0 then return "{}" end
    emit("const ScriptClass::%s %s[] = {%s};", kind, name, table.concat(entries, ", "))
    return name
end

local function emitClass(class)
    local id = class.name:gsub("::", "_")
    local functions = functionEntries(class.functions, class.name)
    if #class.makers > 0 then
        for _, name in ipairs({ "new", "new_local", ".call" }) do
            local forms = {}
            for _, types in ipairs(class.makers) do
                table.insert(forms, ("Overload<New<%s>, %s>"):format(tostring(name == "new"), types))
            end
            table.insert(functions, ('{"%s", function<%s, %s>}'):format(name, class.name, table.concat(forms, ", ")))
        end
    end
    if class.deletable then table.insert(functions, ('{"delete", remove<%s>}'):format(class.name)) end
    local others = {}
    for i = 2, #class.bases do table.insert(others, "&scriptClass<" .. class.bases[i] .. ">") end
    if #others > 0 then emit("const ScriptClass* const others_%s[] = {%s};", id, table.concat(others, ", ")) end
    return ('declare<%s, %s>("%s", "%s", %s, %s, %s, %s)'):format(
        class.name, class.bases[1] or "void", class.name:gsub("^eng::", ""), lastName(class.name),
        #others > 0 and "others_" .. id or "{}", emitTable("Function", "functions_" .. id, functions),
        emitTable("Variable", "variables_" .. id, class.variables),
        emitTable("Constant", "constants_" .. id, class.constants))
end

lineNumber = 0
for line in io.lines(source) do
    lineNumber = lineNumber + 1
    read(line)
end
if class then fail("'}' is missing") end

emit('#include "script/Binding.h"')
emit("%s", table.concat(includes, "\n"))
emit("namespace eng::binding {\nnamespace {")
for _, struct in ipairs(callers) do emit("%s", struct) end
local declared = {}
for _, class in ipairs(classes) do table.insert(declared, emitClass(class)) end
local functions = emitTable("Function", "functions_", functionEntries(globals.functions, "void"))
local constants = emitTable("Constant", "constants_", globals.constants)
emit("}")
emit("ScriptModule %s_%s() {", module, source:match("([%w_]+)%.pkg$"))
if #declared > 0 then
    emit("    static const ScriptClass* const classes[] = {\n        %s};", table.concat(declared, ",\n        "))
end
emit("    return {%s, %s, %s};\n}\n}", #declared > 0 and "classes" or "{}", functions, constants)

local file = assert(io.open(target, "w"))
file:write(table.concat(out, "\n"), "\n")
file:close()
os.exit(0)
