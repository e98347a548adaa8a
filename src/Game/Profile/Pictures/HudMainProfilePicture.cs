/*
 * Shows the player's picture as a button in the HUD and keeps it current by watching their visual;
 * the true flag makes it follow ProfilePictureUpdatedEvent as well.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

/// <summary>The player's own picture in the HUD. It opens their profile.</summary>
sealed class HudMainProfilePicture : PlayerProfileDialogButton
{
    readonly CustomizableProfilePicture picture = new(84);

    public HudMainProfilePicture()
    {
        EntryPoint = "Hud";
        AlignY = Align.Start;
        Margin = new(-9, 12, -9, 0);
        Children = [picture];
        Add(new UiElementRegisterer(UiElementType.ProfileHudButton));
    }

    protected override void OnEnabled() =>
        Watch(Get<IPlayerService>().Visual, visual => picture.Setup(new ProfilePictureData(true, new(visual))));
}
