/*
 * Lays out one quest's page in the constructor and fills it in SetQuestDetails, which can be
 * called again with newer data without building the page anew. The character and the quest's
 * limits stand on the left; description, tasks and rewards on the right. A quest that wants goods
 * is finished by the button inside QuestDetailsTaskViewHolder, others by the collect button here,
 * so the two never show together. QuestDetailsScrollerDialog creates the pages, moves them and
 * asks for their refresh.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Details;

/// <summary>The page of one quest: who asks and why, what there is to do, and what it brings.</summary>
sealed class QuestDetailsDialog : DialogFrame
{
    readonly Localizer title = new() { MaxLines = 1 };
    readonly Localizer description = new() { Style = TextStyles.Body with { Size = 30, Align = TextAlign.Left } };
    readonly CharacterInstance character = new() { Width = 330, Height = 495, Align = Align.Center };
    readonly QuestDetailsTaskViewHolder tasks = new() { Grow = 1 };
    readonly RewardDisplay rewards = new(size: 75);
    readonly TimerDisplayHolder timer = new() { AlignX = Align.Center };
    readonly QuestRemovalLevelWarning removalWarning = new();

    /// <summary>For a quest whose tasks are done while the player looks at them.</summary>
    readonly Button collect = new()
    {
        Name = "collect", Colors = Palette.Green, Label = new Localizer("questBook.collect"), MinWidth = 240,
        AlignY = Align.Center,
        Components = [Shortcut.MainButton(), new UiElementRegisterer(UiElementType.CollectRewardButton)],
    };

    public QuestDetailsDialog(QuestDetailsViewData quest)
    {
        Icon = "quests";
        // The frame gets the Localizer itself, so a later change of title.Shows reaches the
        // heading without setting Title again.
        Title = title;
        Width = 1290;
        Height = 780;
        var limits = new Column { AlignY = Align.End, Margin = new(0, 0, 0, 6), Children = [timer, removalWarning] };
        Add(new Row
        {
            Spacing = 27, Grow = 1,
            Children =
            [
                new CardStage(character) { Width = 360, Height = null, Children = [limits] },
                new Column
                {
                    Grow = 1, Spacing = 15,
                    Children =
                    [
                        new Panel
                        {
                            Style = Plates.Field, Padding = new(27, 12), Height = 156, Children = [description],
                        },
                        tasks,
                        new Row
                        {
                            Spacing = 24, Gather = Align.Center, Height = 96,
                            Children =
                                [new Localizer("questBook.rewards") { Style = TextStyles.Heading }, rewards, collect],
                        },
                    ],
                },
            ],
        });
        SetQuestDetails(quest);
    }

    /// <summary>
    /// Overwrites whatever depends on the quest, also the action of the collect button, which
    /// captures the quest's id. A new part that varies with the quest must be set here as well, or
    /// a refresh would leave it stale.
    /// </summary>
    public void SetQuestDetails(QuestDetailsViewData quest)
    {
        tasks.SetTaskViews(quest.QuestId, quest.TaskData, quest.IsGiveResourceQuest);
        rewards.ShowRewards(quest.Rewards);
        // Both conditions must hold: a quest in progress has nothing to collect yet, and a
        // completed one that wants goods still leaves the finish to its give button.
        collect.Active = quest is { QuestState: QuestStateType.Completed, IsGiveResourceQuest: false };
        // The button's centre is read when it is pressed and not now, because the page may still
        // lie off to the side or be sliding in.
        collect.ActionAsync = () => Get<IPlayerRequests>().TryAsync(Get<IDefaultQuestImpl>().InteractWithQuestAsync(
            quest.QuestId, shouldOpenQuestDetails: false, collect.WindowBounds.Center));
        title.Shows = quest.Title;
        description.Shows = quest.Description;
        removalWarning.UpdateRemovalBadge(quest.LastLevel);
        // An end time below 1 counts as no time limit, and then the warning about the last level
        // may show. With a limit the timer has the place to itself. This comes after
        // UpdateRemovalBadge so that it has the last word on whether the warning is active.
        removalWarning.Active = quest.EndTimestamp < 1;
        timer.UpdateTimerDisplay(quest.EndTimestamp);
        character.Appearance = quest.FullBodyCharacterReference;
    }

    /// <summary>
    /// Called by the scroller when the dialog starts and whenever a page comes to rest.
    /// </summary>
    public void TriggerSelectionAnimation() => Tween.PunchScale(character, new Vector3(.06f), .35f, swings: 2);
}
