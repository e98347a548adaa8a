/*
 * Gives a guild an island with one building under construction and checks who sees it and who may
 * finish it. The guild is put together inside the game, without founding costs or roles, since
 * membership is all that matters here. Guild buildings travel in a list of their own, apart from
 * the player's.
 */
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class GuildIslandTests
{
    const int Rock = 2;

    [Fact]
    public async Task Members_share_an_island_whose_buildings_are_never_taken_for_their_own()
    {
        await using var server = await TestServer.Start(With(new()
        {
            BuildingGrounds =
            [
                new()
                {
                    Id = new(Rock), IsGuildOwned = true,
                    Opening = new() { Expansions = [1], Buildings = [new() { Building = new(LargeHut) }] },
                },
            ],
        }));
        await using var member = await server.Join();
        await using var outsider = await server.Join("outsider");
        await server.Inside(game =>
        {
            // The order matters: the island must be opened before its first building can be given
            // a construction of 60 seconds ending a minute from now.
            var guild = game.Get<GuildStore>().Create();
            game.Get<GuildIslandFeature>().Open(guild);
            game.Get<Players>()[1].Profile.GuildId = guild.Id;
            guild.Get<GuildIslandState>().Buildings[0].Construction = new(60, server.Now + 60);
        });

        var state = await member.Ask(new PlayerGameStateRequest());
        var hall = state.GuildBuilding.Single().BuildingId;
        Assert.Equal([Home, Rock], state.BuildingGround.Select(ground => ground.BalancingId).Order());
        Assert.DoesNotContain(state.Building, own => own.BuildingId == hall);
        var seen = await outsider.Ask(new OtherPlayerGameStateRequest { PlayerId = 1 });
        Assert.Equal(state.GuildBuilding, seen.GuildBuilding);

        var finish = new FinishBuildingRequest { BuildingId = hall };
        // Commands for a player's own buildings don't find the hall, so it can't be put into a
        // private store.
        Assert.Equal(StatusCode.InvalidBuildingId, await member.Refuse(new StoreBuildingRequest { BuildingId = hall }));
        Assert.Equal(StatusCode.ConstructionNotFinished, await member.Refuse(finish));
        server.Time.Advance(TimeSpan.FromSeconds(60));
        // Asked after the time is up, so the refusal is due to missing membership and not to the
        // clock.
        Assert.Equal(StatusCode.NotMemberOfGuild, await outsider.Refuse(finish));
        var finished = await member.Ask(finish);
        Assert.Null(finished.Building.Construction);
        // Finishing brings the member a buff and no items.
        Assert.Equal([3], finished.AddedBuffId);
        Assert.Empty(finished.Item);
    }
}
