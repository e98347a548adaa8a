/*
 * Sets up the achievements: the service, its updates from the server, the monument on the island,
 * the HUD button and a scene. Whether something can be claimed reaches the service by two ways,
 * the game state and a push message, and the condition of the HUD button is built on that service.
 * The dialog opens from a tap on the monument or, through the service, from the HUD button.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Achievements;

/// <summary>Medals for what the player has done.</summary>
sealed class AchievementFeature : IFeature
{
    const float SeamlessZoomScale = 1, ZoomTarget = 30;

    public void AddTo(GameSetup game)
    {
        var achievements = game.Service(new AchievementService());
        // The state carries the flag itself, so this way can also take the mark back.
        game.GameState(
            GameStateStep.Achievements,
            state => achievements.UpdateAnyAchievementClaimable(state.AchievementCanBeClaimed));
        // The content of the message isn't read: that it arrives is enough to set the flag, and it
        // can't clear it.
        game.Push<AchievementNotification>(_ => achievements.UpdateAnyAchievementClaimable(true));

        game.Model(MonumentModel.Key, MonumentModel.Build);
        // Uses the same key as the model above and the entity below; the three have to agree for
        // the monument to appear. The collider on the Interactable layer gives taps something to
        // hit.
        game.View(MonumentModel.Key, () => new ModelObject
        {
            Key = MonumentModel.Key,
            Components = [BoxCollider.Around(new(new(-1, 0, -1), new(1, 2.8f, 1)), IslandLayers.Interactable)],
        });
        // Put off until the setup is complete, because the world is fetched inside the callback.
        // The entity carries its own rules as components: the zoom target, its dependence on the
        // feature's unlock, and the dialog that a tap opens.
        game.WhenComplete(() => game.Get<Engine.Entities.World>()
            .CreateOnSlot(MonumentModel.Key, WorldSlotType.Achievements, SeamlessZoomScale)
            .Set<AchievementEntityTag>().Set<PlayerOwnedTag>()
            .Set(new OverriddenZoomTarget(ZoomTarget))
            .Set(new DisabledWhenFeatureIsLocked(FeatureUnlockType.Achievements))
            .Set(new OpenViewOnTap(_ => game.Get<IUiStackingService>().AskAsync(new AchievementDialog()))));

        // The second function supplies the condition for showing the button, so the button needs
        // no logic of its own for that.
        game.Hud(
            HudPlace.TopLeft, 30, () => new AchievementIndicatorHandler(),
            () => new AchievementClaimableCondition(game.Stage.Events, achievements));
        game.Scene("achievements", () => new AchievementDialog());
    }
}

/// <summary>In the HUD while an achievement can be claimed.</summary>
sealed class AchievementIndicatorHandler : Button
{
    public AchievementIndicatorHandler()
    {
        (Width, Height) = (78, 78);
        Padding = new(0, 0, 0, 6);
        AlignY = Align.Center;
        Colors = Palette.Orange;
        Icon = "trophy";
        // Null asks for no particular achievement, which leaves the dialog to look for a claimable
        // one.
        Action = () => Get<IAchievementService>().ShowAchievementDialogInBackground(null);
        // The negative margins let the badge stick out over the button's upper right corner.
        Add(new AlertBadge(36) { Margin = new(0, -12, -12, 0) });
        // Taking the name from the class keeps the tracked name equal to it; renaming the dialog
        // therefore changes what is tracked.
        Add(new TrackingDialogInteractionWithName(nameof(AchievementDialog)));
        Add(new TooltipController(() => new TooltipWithDescription(LocalizerParams.CreateText("achievement.hud"))));
    }
}
