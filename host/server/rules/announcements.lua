-- What the publisher has to say. Type 1 is shown at the login, type 0 on the game's bulletin board.
return {
    { type = 1, title = "Spring Valley is open",
      content = "A new server awaits its first heroes. On Elder Peak you take up the banner of a seasoned band, " ..
          "at level 50 and deep in the last chapter." },
    { type = 0, title = "Dragon Gorge",
      content = "[b]The River Dragon has woken.[/b]\n\nBoats no longer pass the gorge. Clear " ..
          "[color=ffffd778]Willow Village[/color] and [color=ffffd778]Misty Marsh[/color], then lead your band " ..
          "upstream." },
    { type = 0, title = "Keep your heroes",
      content = "[b]A guest lives on one device only.[/b]\n\nChoose [color=ffffd778]Bind[/color] on the title " ..
          "screen to give your account a name and a password." },
}
