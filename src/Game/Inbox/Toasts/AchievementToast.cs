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

    public override string Id => $"Achievement_{achievement.Id}";

    /// <summary>An unknown achievement would show an empty plate.</summary>
    public override bool CanShowNotification() => data is not null;

    public override void OnNotificationClicked()
    {
        if (Get<Engine.Entities.World>().With<AchievementEntityTag>().Only is { } monument)
            Get<IGameCamera>().FocusOverriddenZoomTarget(monument);
        Get<IAchievementService>().ShowAchievementDialogInBackground(data!.AchievementId);
    }

    protected override void SetUpNotificationDisplay(AchievementInGameNotificationDisplay display) =>
        display.ShowAchievementNotification(data!);
}

sealed class AchievementInGameNotificationDisplay : AInGameNotificationDisplay
{
    protected override string Sound => "achievement";

    public void ShowAchievementNotification(AchievementNotificationData data)
    {
        PicturePlate.Add(new AchievementMedal(96)).Show(data.IconReference, data.BackgroundReference);
        Title.Shows = data.TitleLocalizerParams;
        Text.Shows = LocalizerParams.CreateText("toasts.achievement");
        Lines.Add(new AchievementLevelDisplay { AlignX = Align.Start })
            .SetLevel(data.AchievementLevel, data.AchievementMaxLevel);
    }
}
