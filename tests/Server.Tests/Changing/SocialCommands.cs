using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class SocialCommands : ChangingCommands
{
    const int Free = 30, Locked = 31;

    protected override DesignData Design => TestDesign.With(new()
    {
        Resources =
        [
            new() { Id = new(Free), InventoryGroup = InventoryGroupType.ProfilePictures },
            new() { Id = new(Locked), InventoryGroup = InventoryGroupType.ProfilePictures },
        ],
        ProfilePictureResources = [new() { Id = new(Free), Resource = new(Free), IsFree = true }],
    }, start: TestDesign.Game.Start with { Features = [FeatureUnlockType.Leaderboards] });

    protected override ChangingCommand[] Cases =>
    [
        new(new ChangeProfileVisualRequest { ProfilePictureId = Free })
        {
            Refused =
            {
                { new ChangeProfileVisualRequest { ProfilePictureId = Locked }, StatusCode.InvalidItemId },
                { new ChangeProfileVisualRequest { ProfileFrameId = Free }, StatusCode.InvalidItemId },
            },
        },
        Arranged(async scenario =>
        {
            await using var other = await scenario.Server.Join("other");
            scenario.Refused.Add(Like(1), StatusCode.InvalidPlayerId);
            scenario.Refused.Add(Like(3), StatusCode.InvalidPlayerId);
            scenario.Refused.Add(Like(2, (AttitudeType)5), StatusCode.InvalidData);
            return Like(2);
        }),
    ];

    static LikeOtherPlayerRequest Like(long player, AttitudeType attitude = AttitudeType.Like) =>
        new() { PlayerId = player, Attitude = attitude };
}
