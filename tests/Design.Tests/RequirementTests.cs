/*
 * Tests requirements against a made-up player of level 5 who holds 40 wood and belongs to no
 * guild. AreMet gives a plain yes or no, while Check tells how much is lacking. The cases differ
 * in how they treat unknown facts: a missing guild fails a guild requirement, but an unknown
 * friendship or shift level doesn't stand in the way.
 */
using Kestrel.Tidewood.Design.Guilds;
using static Kestrel.Tidewood.Design.Tests.SmallDesign;

namespace Kestrel.Tidewood.Design.Tests;

public class RequirementTests
{
    static readonly TestPlayer Player = new() { Held = [new(Wood, 40)] };
    static readonly TestPlayer Member = Player with { GuildLevel = 3, GuildRole = GuildRoleEnum.Deputy };

    [Fact]
    public void No_requirements_are_always_met()
    {
        // default skips the constructor and any initialisers, so both ways to get empty
        // requirements are tried.
        Assert.True(default(Requirements).AreMet(Player));
        Assert.True(new Requirements().AreMet(Player));
    }

    /// <summary>
    /// Both ends are inclusive, and a null end is open.
    /// </summary>
    [Theory]
    [InlineData(5, null, true)]
    [InlineData(6, null, false)]
    [InlineData(null, 5, true)]
    [InlineData(null, 4, false)]
    [InlineData(3, 8, true)]
    public void Levels_have_two_ends(int? min, int? max, bool met) =>
        Assert.Equal(met, new Requirements { MinPlayerLevel = min, MaxPlayerLevel = max }.AreMet(Player));

    [Fact]
    public void The_result_tells_what_is_lacking()
    {
        var wanted = new Requirements
        {
            MinPlayerLevel = 7,
            MinGuildLevel = 3,
            MinIslandLevel = 2,
            IslandBuildingGroundId = new(1),
            CurrentResourceState = [new(Wood, 60), new(Wood, 40), new(Stone, 0)],
        };
        // Levels come back as differences: 7 - 5 = 2 and, on the island, 2 - 1 = 1. Without a
        // guild the full 3 levels are missing.
        var result = wanted.Check(Player with { Ground = 1 });

        Assert.Equal(2, result.MissingPlayerLevels);
        Assert.Equal(3, result.MissingGuildLevels);
        Assert.Equal(1, result.MissingIslandLevels);
        // Each entry is compared with the stock by itself, so the two wood entries aren't added
        // up. An unmet one is returned with its whole amount, 60 and not the 20 that are lacking,
        // and an amount of 0 is met with nothing held.
        Assert.Equal([new(Wood, 60)], result.MissingInventoryItems);
    }

    [Fact]
    public void Guild_requirements_need_a_guild()
    {
        var wanted = new Requirements { MinGuildLevel = 3, MinGuildRole = GuildRoleEnum.Deputy };
        Assert.True(wanted.AreMet(Member));
        Assert.False(wanted.AreMet(Member with { GuildRole = GuildRoleEnum.Member }));
        Assert.False(wanted.AreMet(Player));
        // Even a minimum of 0 asks for membership.
        Assert.False(new Requirements { MinGuildLevel = 0 }.AreMet(Player));
    }

    [Theory]
    [InlineData(null, true)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void Only_a_known_resident_can_be_too_distant(int? friendship, bool met) =>
        Assert.Equal(met, new Requirements { Friendship = [new() { NpcId = new(1), Level = 2 }] }
            .AreMet(Player with { Friendship = friendship }));

    /// <summary>
    /// The list names the accepted shift levels, so 4 fails because it isn't among them.
    /// </summary>
    [Theory]
    [InlineData(null, true)]
    [InlineData(2, true)]
    [InlineData(4, false)]
    public void Shift_levels_count_where_they_are_known(int? shiftLevel, bool met) =>
        Assert.Equal(met, new Requirements { ShiftLevel = [1, 2] }.AreMet(Player with { ShiftLevel = shiftLevel }));
}
