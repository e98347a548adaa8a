using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;

/// <summary>The season's icon above its time. A number says what waits to be taken, a "!" that tasks are new.</summary>
sealed class SeasonPassHudButton : Button
{
    const float Side = 126;

    readonly IconView icon = new(size: Side * .58f) { AlignY = Align.Start };
    readonly CountBadge waiting = new();
    readonly AlertBadge news = new(42) { Margin = new(0, -27, -21, 0), Active = false };
    readonly SeasonPassTimer timer = new() { TextStyle = TextStyles.On(Palette.Orange, 24), AlignY = Align.End };
    bool hasReward;

    public SeasonPassHudButton()
    {
        Name = "season";
        (Width, Height, Radius) = (Side, Side, 36);
        Padding = new(6, 12, 6, 15);
        Colors = Palette.Orange;
        Children = [icon, timer, waiting, news];
        ActionAsync = () => SeasonPass.OpenSeasonPassDialogAsync(entryPoint: "Hud");
        Add(new UiElementRegisterer(UiElementType.SeasonHudButton));
        Add(new TooltipController(() => SeasonPass.Running is { Type: var season }
            ? new TooltipTitled(
                LocalizerParams.CreateText(season.NameKey()), LocalizerParams.CreateText("season.earnPoints"))
            : null));
    }

    ISeasonPassQuestsImpl SeasonPass => Get<IQuestService>().SeasonalQuests;

    protected override void OnEnabled()
    {
        Listen<EventStartedEvent>(_ => ShowSeason());
        Listen<PlayerLevelUpEvent>(_ => ShowSeason());
        Listen<SeasonQuestsUpdatedEvent>(_ => ShowBadges());
        Listen<SeasonFestivalQuestInfoNeededEvent>(_ => ShowBadges());
        var conditions = Get<ISeasonFestivalConditions>();
        Watch(conditions.HasUncollectedSeasonFestivalRewardCondition(), isClaimable =>
        {
            hasReward = isClaimable;
            ShowBadges();
        });
        Watch(conditions.HasReachedLastSeasonFestivalRewardThresholdCondition(), _ => ShowBadges());
        ShowSeason();
    }

    void ShowSeason()
    {
        if (SeasonPass.Running is { } season) icon.Icon = season.Type.Look.Icon;
    }

    /// <summary>Past the last threshold the tasks are out of sight, so they count no more.</summary>
    void ShowBadges()
    {
        var hasTasks = !SeasonPass.HasReachedLastThreshold();
        var quests = hasTasks ? SeasonPass.GetAllSeasonQuests() : [];
        waiting.Count = quests.Count(quest => quest.State == QuestStateType.Completed) + (hasReward ? 1 : 0);
        news.Active = waiting.Count == 0 && hasTasks
            && (SeasonPass.NeedsNewQuestInfo || quests.Any(quest => quest.State == QuestStateType.InProgressNew));
    }
}
