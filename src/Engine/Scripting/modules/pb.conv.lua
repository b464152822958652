-- Numbers as messages hold them, and back: what scripts know as "pb.conv".
local pack, unpack = string.pack, string.unpack

local function recast(from, to) return function(n) return (unpack(to, pack(from, n))) end end

-- Small numbers of either sign take few bytes when the sign stands last.
local function fold(n) return n << 1 ~ -(n < 0 and 1 or 0) end
local function unfold(n) return n >> 1 ~ -(n & 1) end

local function to_int32(n) return (n & 0xFFFFFFFF ~ 0x80000000) - 0x80000000 end

return {
    encode_int32 = function(n) return to_int32(n) end,
    decode_int32 = to_int32,
    encode_uint32 = function(n) return n & 0xFFFFFFFF end,
    decode_uint32 = function(n) return n & 0xFFFFFFFF end,
    encode_sint32 = function(n) return fold(to_int32(n)) & 0xFFFFFFFF end,
    decode_sint32 = function(n) return unfold(n & 0xFFFFFFFF) end,
    encode_sint64 = fold,
    decode_sint64 = unfold,
    encode_float = recast("<f", "<I4"),
    decode_float = recast("<I4", "<f"),
    encode_double = recast("<d", "<i8"),
    decode_double = recast("<i8", "<d"),
}
