/*
 * Builds the sign's picture once in the constructor and afterwards just switches its parts on and
 * off. The quests' states are read when the node is enabled and again on a
 * DailyQuestsUpdatedEvent, while the clock's colour depends on the time left and is set in Update.
 * The zoomed-out map is a separate input: it hides the whole sign and leaves the state of the
 * icons alone.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Daily;

/// <summary>The sign over the post carrier: how the day's quests stand, and whether their time runs out.</summary>
sealed class DailyQuestIndicatorIconHandler : UiNode, IUpdated
{
    const float AlphaIfQuestsAreNew = .7f;
    const int ExpirationWarningSeconds = 600;

    static readonly Tint Warning = new(Palette.Alert);

    readonly IconView mainIcon = new(size: 63);
    readonly IconView clock = new("clock", 36) { AlignX = Align.Start, AlignY = Align.End, Margin = new(-9, 0, 0, -3) };
    readonly QuestMark unseen = QuestMark.New(39).AtCorner(6), completed = QuestMark.Tick(39).AtCorner(6);
    readonly IconView sparkles = new("sparkles", 51) { Align = Align.Start, Margin = new(-15, -15, 0, 0) };
    readonly ReadySign sign;

    public DailyQuestIndicatorIconHandler()
    {
        Interactable = false;
        sparkles.Add(new PlayTweenAnimationOnEnable(() =>
            Tween.Scale(sparkles, 1.25f, .4f, Ease.InOutSine, from: .8f).Repeat(backAndForth: true)));
        sign = Add(new ReadySign(
            new UiNode { Width = 102, Height = 102, Children = [mainIcon, clock, unseen, completed, sparkles] }));
    }

    IDailyQuestImpl Quests => field ??= Get<IDailyQuestImpl>();

    /// <summary>
    /// The limit counts as late: 600 seconds left tint the clock, 601 don't. Without a reset the
    /// time is int.MaxValue, so the clock stays plain.
    /// </summary>
    public void Update(float delta) =>
        clock.Tint = Quests.GetRemainingTimeUntilDailyQuestReset() <= ExpirationWarningSeconds ? Warning : Tint.None;

    protected override void OnEnabled()
    {
        Listen<DailyQuestsUpdatedEvent>(_ => Refresh());
        Listen<TidewoodFlagsChangedEvent>(_ => GiveWayOnMap());
        // The events tell of later changes, so the present state is read here once.
        Refresh();
        GiveWayOnMap();
    }

    /// <summary>From so far away it would cover the island's name.</summary>
    void GiveWayOnMap() => sign.Active = !Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.SeamlessZoomMode);

    void Refresh()
    {
        unseen.Active = Quests.IsAnyDailyQuestInState(QuestStateType.InProgressNew);
        // Needs the line above first. Both marks sit in the same corner, so a new quest hides the
        // tick of a completed one.
        completed.Active = !unseen.Active && Quests.IsAnyDailyQuestInState(QuestStateType.Completed);
        sparkles.Active = Quests.IsMainQuestInState(QuestStateType.Completed);
        mainIcon.Opacity = unseen.Active ? AlphaIfQuestsAreNew : 1;
        // The order decides: a main quest that is completed, or would be once the completed quests
        // are finished, shows the gift before the finished state is looked at.
        mainIcon.Icon = sparkles.Active || Quests.CanMainQuestBeCompletedAfterFinishingCompletedQuests() ? "gift"
            : Quests.IsMainQuestInState(QuestStateType.Finished) ? "party"
            : "calendar";
    }
}
