using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Profile;

namespace Kestrel.Tidewood.Server.Tests;

public class NameTests
{
    static readonly string[]
        Blocked =
        [
            "Admın", "Ädmin", "Adm1n", "Adrnin", "Admiη", "Аdмiп", "ᴀᴅᴍɪɴ", "Serѵer", "ꜱerver", "S3rver 1", "Tidewøød",
            "Λdmin", "Adՠin", "ꭺdmin", "SΣrver", "Serverˈ", "Sysadmin",
            "Tidew00d Team", "TheTidewoodTeam", "5y573m",
            "Moderatᴑr", "Suppᴑrt", "Mⲟderator 2", "Syꙅtem",
            "Ad\u0903min", "Fück", "Fu\u0308ck", "Fυck2you", "F u c k", "F-u-c-k", "Arsch1och", "14sh1t",
        ],
        Honest =
        [
            "Möwe", "Änne", "Schützenfest", "Scunthorpe", "Scheibe", "Observer", "Badminton", "J R R Tern", "Søren 2",
            "Işıl", "Админ", "Чайка", "Σεβαστή", "שחף", "نورس", "かもめ", "Le train de 5h17",
            "Tim 2007", "Sara100", "100Sara",
        ];

    [Fact]
    public void A_name_is_judged_by_what_it_looks_like()
    {
        Assert.All(Blocked, name =>
            Assert.Equal(StatusCode.NameBlocked, Assert.Throws<Refused>(() => Check(name)).Status));
        Assert.All(Honest, name => Assert.Equal(name, Check(name)));

        static string Check(string name) => NameFeature.Check(name, minLength: 1, maxLength: 20, pattern: "");
    }

    /// <summary>Some scripts need several marks on a letter, but nobody needs a pile of them.</summary>
    [Theory]
    [InlineData("Rene\u0301", "Ren\u00E9")]
    [InlineData("फ़ैंसी", "फ़ैंसी")]
    [InlineData("น้ำฝน", "น้ำฝน")]
    [InlineData("ကျော်", "ကျော်")]
    [InlineData("Zoe\u0335\u0336\u0337\u0338", null)]
    [InlineData("Zoe\uFE0F", null)]
    public void Letters_keep_their_marks(string typed, string? expected)
    {
        var rules = CruiseDesign.Shipped.Constants;
        string Check() => NameFeature.Check(
            typed, rules.PlayerNameLengthMin, rules.PlayerNameLengthMax, rules.RegExPlayerNameFull);

        if (expected is not null) Assert.Equal(expected, Check());
        else Assert.Equal(StatusCode.InvalidTextCharacters, Assert.Throws<Refused>(Check).Status);
    }

    /// <summary>Normalized first, this name would take hours.</summary>
    [Fact]
    public void A_name_of_any_length_is_refused_at_once()
    {
        var name = string.Concat(Enumerable.Repeat("\u0301\u0327", 5_000_000));
        var refusal = Assert.Throws<Refused>(() => NameFeature.Check(name, minLength: 1, maxLength: 20, pattern: ""));
        Assert.Equal(StatusCode.NameTooLong, refusal.Status);
    }

    [Theory]
    [InlineData("Vera", "νera")]
    [InlineData("Alex", "AIex")]
    [InlineData("Isabel", "lsabel")]
    [InlineData("Olaf1", "0lafI")]
    [InlineData("Işık", "IŞIK")]
    [InlineData("Vora", "Vᴑra")]
    public async Task Nobody_passes_for_somebody_else(string name, string impostor)
    {
        await using var server = await TestServer.Start();
        await (await server.Join("owner")).Succeed(Rename(name));
        var other = await server.Join("other");
        Assert.Equal(StatusCode.NameInUse, await other.Refuse(Rename(impostor)));
        await other.Succeed(Rename($"{name}a"));
    }

    [Fact]
    public async Task Nobody_passes_for_the_host_or_the_guide_or_has_anothers_number()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        foreach (var name in (string[])["Islander2", "IsIander_2"])
            Assert.Equal((name, StatusCode.NameInUse), (name, await player.Refuse(Rename(name))));
        foreach (var name in (string[])["Host", "H0st2", "Odile", "0diIe2", "Odilé", "Harb0urMaster"])
            Assert.Equal((name, StatusCode.NameBlocked), (name, await player.Refuse(Rename(name))));
        foreach (var name in (string[])["Islander1", "Islandero", "Höst", "Ghost", "Odilia"])
            await player.Succeed(Rename(name));
    }

    [Fact]
    public async Task Names_of_an_older_world_are_compared_by_their_looks_and_stay()
    {
        await using var server = await TestServer.Start();
        await (await server.Join("marvin")).Succeed(Rename("Marvin"));
        await (await server.Join("impostor")).Succeed(Rename("Impostor"));
        await (await server.Join("vera")).Succeed(Rename("Vera"));
        await server.Inside(game =>
        {
            game.Get<World>().Get<SetUpState>().Done.Remove("moreLookAlikes");
            game.Get<Database>().Change($"UPDATE taken_name SET name = 'marѵin' WHERE name = 'impostor'");
            game.Get<Database>().Change($"UPDATE taken_name SET name = 'ѵera' WHERE name = 'vera'");
        });
        await server.Restart();

        var stranger = await server.Join("stranger");
        Assert.Equal(StatusCode.NameInUse, await stranger.Refuse(Rename("Marvin")));
        Assert.Equal(StatusCode.NameInUse, await stranger.Refuse(Rename("Vera")));
        await (await server.Join("impostor")).Succeed(Rename("Honest"));
    }

    static ChangePlayerNameRequest Rename(string name) => new() { PlayerName = name };
}
