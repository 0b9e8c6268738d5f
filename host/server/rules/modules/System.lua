local System = {}

-- Every answer tells the time.
function System.syncTime() end

return System
