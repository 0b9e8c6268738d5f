local Mail = {}

function Mail.getNew() return { newMail = { normal = 0, friend = 0, normal_att = 0 } } end

return Mail
