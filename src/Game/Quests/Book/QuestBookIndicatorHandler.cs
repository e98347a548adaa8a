/*
 * Keeps two markers in step with the state of the quests and plays a short animation when one is
 * added or completed. UpdateIndicatorStatus asks the quest service anew on each update, while
 * OnQuestStateChanged reacts to the single change and only for quests of the book, with the book
 * closed. The label's Active flag doubles as the sign that its slide is running, which
 * QuestBookHintHandler waits for through IsLabelOut.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Book;

/// <summary>
/// The markers on the quest book's button, and the label that slides out when a quest is completed. A press on the
/// label is one on the button.
/// </summary>
sealed class QuestBookIndicatorHandler : UiNode
{
    const float Bounce = 15, BounceSeconds = 1, FadeInSeconds = .3f, MoveOut = 150;
    const int BounceVibrato = 10;

    const float MoveSeconds = .6f, MoveBackDelay = 3;

    readonly QuestMark newMarker = QuestMark.New(42), completedMarker = QuestMark.Tick(42);

    readonly Panel label = new()
    {
        Style = Plates.Button(Palette.Green), Padding = new(24, 0, 24, 6), Align = Align.Start, Height = 66,
        IgnoresLayout = true, Active = false,
        Children = [new Localizer("questBook.completed") { Style = TextStyles.On(Palette.Green, 30) }],
    };

    Tween? bounce, slide;

    public QuestBookIndicatorHandler()
    {
        Margin = new(0, -24, -15, -24);
        (newMarker.AlignX, newMarker.AlignY) = (Align.End, Align.Start);
        (completedMarker.AlignX, completedMarker.AlignY) = (Align.End, Align.Center);
        Children = [label, newMarker, completedMarker];
    }

    /// <summary>
    /// True from the start of the slide until its OnEnd, so also while the label stands still and
    /// fades.
    /// </summary>
    public bool IsLabelOut => label.Active;

    /// <summary>Also while it is out of sight behind the details or a conversation.</summary>
    bool IsBookOpen => Get<IUiStackingService>().Views.OfType<QuestBookDialog>().Any();

    protected override void OnEnabled()
    {
        Listen<QuestUpdatedEvent>(_ => UpdateIndicatorStatus());
        Listen<QuestStateChangedEvent>(OnQuestStateChanged);
        Listen<UiIdentifierAddedEvent>(added =>
        {
            // The opened book shows the news itself, so the label needn't finish its wait.
            if (added.UiIdentifier == UiIdentifier.Of<QuestBookDialog>()) slide?.Complete();
        });
        label.Active = false;
        UpdateIndicatorStatus();
    }

    void UpdateIndicatorStatus()
    {
        var quests = Get<IDefaultQuestImpl>();
        newMarker.Active = quests.IsAnyQuestBookQuestInState(QuestStateType.InProgressNew);
        completedMarker.Active = quests.IsAnyQuestBookQuestInState(QuestStateType.Completed);
    }

    void OnQuestStateChanged(QuestStateChangedEvent change)
    {
        // A quest that isn't found fails the pattern just like one that the book doesn't show. The
        // two checks below are independent: a quest that is added and completed in one change gets
        // both animations.
        if (Get<IBalancingDataService>().Current.Quests.Find(new(change.QuestId)) is not { ShowInQuestBook: true }
            || IsBookOpen) return;
        if (change.IsNewlyAddedQuest) ShowNewQuestAddedAnimation();
        if (change.CurrentState == QuestStateType.Completed) ShowQuestCompletedAnimation();
    }

    void ShowNewQuestAddedAnimation()
    {
        // A punch stopped halfway leaves the marker off its place, and the next would swing around
        // that spot, hence the reset to zero.
        bounce?.Kill();
        newMarker.Position = Vector3.Zero;
        bounce = Tween.PunchPosition(newMarker, new(0, -Bounce, 0), BounceSeconds, BounceVibrato);
    }

    void ShowQuestCompletedAnimation()
    {
        // The OnEnd of the former slide switches the label off, so that slide has to be over
        // before the label is switched on for this one.
        slide?.Complete();
        label.Active = true;
        // The height is set in the label's initializer, so it isn't null here.
        label.Arrange(new(0, 45, 600, label.Height!.Value));
        Get<IAudioService>().Play("complete");
        // Out from 0 to .6 s, still until 3.6, back until 4.2. The last fade starts at 2 * .6 + 3
        // - .3 = 3.9 and so ends together with the move.
        slide = new Sequence(this)
            .Append(Tween.Move(label, new(MoveOut, 0, 0), MoveSeconds, Ease.OutCubic, from: Vector3.Zero))
            .Insert(0, Tween.Fade(label, 1, FadeInSeconds, from: 0))
            .Wait(MoveBackDelay)
            .Append(Tween.Move(label, Vector3.Zero, MoveSeconds, Ease.InCubic))
            .Insert(2 * MoveSeconds + MoveBackDelay - FadeInSeconds, Tween.Fade(label, 0, FadeInSeconds))
            .OnEnd(() => label.Active = false);
    }
}
