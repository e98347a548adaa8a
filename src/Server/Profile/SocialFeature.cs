using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Inbox;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Players like or dislike each other's islands: one attitude for each pair, which can be changed.</summary>
sealed class SocialFeature(Database database, Players players, InboxFeature letters) : Feature
{
    /// <summary>What everybody thinks of a player, and what the one who asks does.</summary>
    public SocialParam Of(Player player, Player asker) => database.Read($"""
        SELECT total(attitude * (player = {asker.Id})), total(attitude > 0), total(attitude < 0)
        FROM social WHERE target = {player.Id}
        """, row => new SocialParam
    {
        Attitude = (AttitudeType)row.GetInt32(0),
        Likes = row.GetInt32(1) + LikesOfOtherNeighbours(player.Profile),
        Dislikes = row.GetInt32(2),
    })[0];

    public override void AddForVisitor(Player player, Player visitor, OtherPlayerGameStateResponse state) =>
        state.Social = Of(player, visitor);

    [Command(CommandCode.LikeOtherPlayer)]
    LikeOtherPlayerResponse Like(Player player, LikeOtherPlayerRequest request)
    {
        player.RequireFeature(FeatureUnlockType.Leaderboards); // Players who were only made for it don't count.
        if (players.Peek(request.PlayerId) is not { } other || other == player)
            throw new Refused(StatusCode.InvalidPlayerId);
        if (!Enum.IsDefined(request.Attitude))
            throw new Refused(StatusCode.InvalidData);
        // Whoever changes their mind again and again writes one letter.
        if (request.Attitude == AttitudeType.Like && !HasAttitude(player, other))
            letters.Send(other.Id, Letter.FromTexts("letters.liked", player.Profile.Name));
        database.Change($"INSERT OR REPLACE INTO social VALUES ({other.Id}, {player.Id}, {(int)request.Attitude})");
        return new() { PlayerId = other.Id, Social = Of(other, asker: player) };
    }

    bool HasAttitude(Player player, Player other) => database.Read(
        $"SELECT 1 FROM social WHERE target = {other.Id} AND player = {player.Id}", _ => true).Count > 0;

    /// <summary>Simulated people like each other's islands the more, the further those have grown.</summary>
    static int LikesOfOtherNeighbours(PlayerProfile profile) =>
        profile.Neighbour is { } neighbour ? profile.Level * (2 + neighbour.Value % 5) / 3 : 0;
}
