using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Pictures and frames are items. A player wears two of those that they hold.</summary>
sealed class ProfilePictureFeature : Feature
{
    [Command(CommandCode.ChangeProfileVisual)]
    ChangeProfileVisualResponse ChangeVisual(Player player, ChangeProfileVisualRequest request)
    {
        if (!MayWear(InventoryGroupType.ProfilePictures, request.ProfilePictureId)
            || !MayWear(InventoryGroupType.ProfileFrames, request.ProfileFrameId))
            throw new Refused(StatusCode.InvalidItemId);
        var profile = player.Profile;
        profile.Picture = request.ProfilePictureId;
        profile.Frame = request.ProfileFrameId;
        return new() { Visual = profile.ToVisual() };

        // 0 stands for the default.
        bool MayWear(Id<InventoryGroupType> group, int id) =>
            id == 0 || player.Inventory.GetAmount(new InventoryItemData(group, id)) > 0;
    }
}
