using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class SocialTests
{
    [Fact]
    public async Task Each_player_has_one_attitude_to_another_and_sees_only_their_own()
    {
        await using var server = await TestServer.Start(TestDesign.With(
            new(), start: TestDesign.Game.Start with { Features = [FeatureUnlockType.Leaderboards] }));
        await using var host = await server.Join("host");
        await using var friend = await server.Join("friend");
        await using var critic = await server.Join("critic");
        foreach (var (player, attitude) in new[]
        {
            (friend, AttitudeType.Like), (friend, AttitudeType.Like),
            (critic, AttitudeType.Like), (critic, AttitudeType.Dislike),
        })
            await player.Ask(new LikeOtherPlayerRequest { PlayerId = 1, Attitude = attitude });

        await using var beginner = await server.Join("beginner");
        await server.Inside(game => game.Get<Players>()[4].Get<ProgressState>().Features.Clear());
        var dislike = new LikeOtherPlayerRequest { PlayerId = 1, Attitude = AttitudeType.Dislike };
        Assert.Equal(StatusCode.InvalidFeatureId, await beginner.Refuse(dislike));

        var social = new SocialParam { Likes = 1, Dislikes = 1 };
        Assert.Equal(social, (await host.Ask(new PlayerProfileRequest { PlayerId = 1 })).Social);
        social.Attitude = AttitudeType.Dislike;
        Assert.Equal(social, (await critic.Ask(new OtherPlayerGameStateRequest { PlayerId = 1 })).Social);
    }
}
