/*
 * Registers the profile picture in the HUD, shown under the unlock condition of the profile
 * feature, and two scenes: the picture dialog and a gallery. The gallery pairs the design's
 * pictures with its frames, so that both can be looked at together without a player's data. Frame
 * icons are added to the portraits before that.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

/// <summary>The pictures and frames by which players know each other.</summary>
sealed class ProfilePicturesFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        FrameIcons.AddTo(game.Get<Portraits>());
        game.Hud(HudPlace.TopLeft, 20, () => new HudMainProfilePicture(),
            () => game.Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.Profile));
        game.Scene("profile/picture", () => new ProfilePictureDialog());
        game.Scene("profile/gallery", () =>
        {
            // A list, because frames are picked by index. The index wraps around: with 6 frames,
            // picture 7 gets frame 1 again. Pictures therefore need at least one frame to go with
            // them.
            var frames = game.Options.Design.InventoryItems(InventoryGroupType.ProfileFrames).ToList();
            var pictures = game.Options.Design.InventoryItems(InventoryGroupType.ProfilePictures);
            return new Grid
            {
                Columns = 8, Spacing = new(18),
                Children = [.. pictures.Select((picture, i) => Sample(picture.Id, frames[i % frames.Count].Id))],
            };
        });
    }

    static CustomizableProfilePicture Sample(int picture, int frame)
    {
        var sample = new CustomizableProfilePicture(180);
        sample.Setup(new PlayerVisualParam { ProfilePictureId = picture, ProfileFrameId = frame });
        return sample;
    }
}
