-- Puts a message together out of its pieces: what scripts know as "pb.buffer".
local conv = require "pb.conv"
local char, concat, pack = string.char, table.concat, string.pack

local Buffer = {}
Buffer.__index, Buffer.__name, Buffer.__metatable = Buffer, "buffer", "buffer"

local function varying(n)
    local bytes = {}
    repeat
        local rest = n >> 7
        bytes[#bytes + 1] = char(n & 127 | (rest ~= 0 and 128 or 0))
        n = rest
    until n == 0
    return concat(bytes)
end

local function fixed(format) return function(n) return pack(format, n) end end

local writers = {
    v = varying, s = function(text) return varying(#text) .. text end, c = function(text) return text end, b = function(on) return on and "\1" or "\0" end,
    i = function(n) return varying(conv.encode_int32(n)) end, u = function(n) return varying(conv.encode_uint32(n)) end,
    j = function(n) return varying(conv.encode_sint32(n)) end,
    I = varying, U = varying, J = function(n) return varying(conv.encode_sint64(n)) end,
    d = fixed "<I4", x = fixed "<I4", y = fixed "<i4", f = fixed "<f", q = fixed "<i8", X = fixed "<i8", Y = fixed "<i8", F = fixed "<d",
}

-- Each letter writes the next value.
function Buffer:pack(format, ...)
    local given, parts = { ... }, { self.text }
    for at = 1, #format do
        local letter = format:sub(at, at)
        if not writers[letter] then error("there is no format '" .. letter .. "'", 2) end
        parts[#parts + 1] = writers[letter](given[at])
    end
    self.text = concat(parts)
    return self
end

function Buffer:result() return self.text end

function Buffer:reset(...)
    self.text = concat { ... }
    return self
end

function Buffer:__len() return #self.text end

local function new(...) return setmetatable({}, Buffer):reset(...) end

return { new = new, pack = function(format, ...) return new():pack(format, ...):result() end }
