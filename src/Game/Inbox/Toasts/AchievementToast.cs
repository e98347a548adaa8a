/*
 * Announces an achievement level with its medal, title and level, and leads to the achievement
 * dialog when tapped. The handler looks up the data once, when it is created, and passes it to the
 * display before the toast is awaited. If there is no data, the display keeps the trophy and text
 * from its constructor and a tap does nothing.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Progression.Achievements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

sealed class AchievementInGameNotificationHandler(Toolbox tools, AchievementParam achievement)
    : AInGameNotificationHandler<AchievementInGameNotificationDisplay>(tools, InGameNotificationData.Achievement)
{
    readonly AchievementNotificationData? data =
        tools.Get<IAchievementService>().GetAchievementNotificationData(achievement);

    public override string Id => IdOf(new(achievement.Id));

    /// <summary>
    /// The service compares this id when an achievement is claimed. It holds no level, so claiming
    /// drops the waiting toasts of that achievement at whatever level.
    /// </summary>
    public static string IdOf(Id<AchievementType> achievement) => $"Achievement_{achievement.Value}";

    public override void OnNotificationClicked()
    {
        if (data is null) return;
        // The camera moves only if the monument is found; the dialog opens either way.
        if (Get<Engine.Entities.World>().With<AchievementEntityTag>().Only is { } monument)
            Get<IGameCamera>().FocusOverriddenZoomTarget(monument);
        Get<IAchievementService>().ShowAchievementDialogInBackground(data.AchievementId);
    }

    protected override void SetUpNotificationDisplay(AchievementInGameNotificationDisplay display)
    {
        if (data is not null) display.ShowAchievementNotification(data);
    }
}

sealed class AchievementInGameNotificationDisplay : AInGameNotificationDisplay
{
    public AchievementInGameNotificationDisplay()
    {
        Icon.Icon = "trophy";
        Text.Shows = LocalizerParams.CreateText("toasts.achievement");
    }

    protected override string Sound => "achievement";

    /// <summary>
    /// Adds a new medal and level display on each call, so call it once per display.
    /// </summary>
    public void ShowAchievementNotification(AchievementNotificationData data)
    {
        Icon.Active = false;
        PicturePlate.Add(new AchievementMedal(96)).Show(data.IconReference, data.BackgroundReference);
        Title.Shows = data.TitleLocalizerParams;
        Lines.Add(new AchievementLevelDisplay { AlignX = Align.Start })
            .SetLevel(data.AchievementLevel, data.AchievementMaxLevel);
    }
}
