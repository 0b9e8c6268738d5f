-- `single(number)` as the game keeps it, in single precision. One that is off by a hair could lose a whole point.
return function(number)
    local mantissa, exponent = math.frexp(number)
    return math.ldexp((mantissa * 2 ^ 24 + 2 ^ 52) - 2 ^ 52, exponent - 24)
end
