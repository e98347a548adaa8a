/*
 * Builds the view of a resident's friendship dialog once, in the constructor, and afterwards only
 * fills it and switches parts of it on and off. Show takes a Friendship and hands its level and
 * points to the child displays, two of which decide for themselves whether they are visible. Main,
 * the bubble of thanks and the level-up screen share one area on the right, and the latter two
 * start inactive. The level-up handler also holds Main, Character and Confetti from here, so it
 * can hide the first and animate the others.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <summary>The resident on the left; on the right the friendship, their thanks, or the new level.</summary>
sealed class FriendshipDialogLayout : DialogFrame
{
    static readonly TextStyle Quote = new(31, Palette.Ink) { Align = TextAlign.Center };

    readonly NpcType npc;
    readonly PressArea timer;
    readonly Localizer description = new() { Style = Quote };
    readonly Localizer presentsGiven = new();
    readonly FriendshipLevelRequirementDisplay requirements = new();
    readonly FriendshipLevelUpRewardDisplay rewards = new("friendship.nextRewards")
    {
        Grow = 1, Components = [new UiElementRegisterer(UiElementType.FriendshipDialogRewardDisplay)],
    };

    readonly Row presents;
    /// <summary>
    /// Takes the room of the rewards at the highest level: rewards then hides itself, and both have
    /// Grow = 1.
    /// </summary>
    readonly Column maxLevelReached = new()
    {
        Grow = 1, Gather = Align.Center, Spacing = 12,
        Children =
        [
            new UiNode { Children = [new SunRays(450), new IconView("heart", 225)] },
            new Localizer("friendship.maxLevelReached") { Style = Quote },
        ],
    };

    /// <summary>
    /// The property initialisers below have already run when this body starts, so Character, Level,
    /// GivePresent and the others exist and can be put into the tree.
    /// </summary>
    public FriendshipDialogLayout(NpcType npc, int periodEnd)
    {
        this.npc = npc;
        Icon = "heart";
        Title = new Localizer(npc.FullNameLocalizationKey);
        timer = new()
        {
            AlignX = Align.Center, AlignY = Align.End, Margin = 15, Action = ExplainPeriod,
            Children = [new TimerDisplayHolder { EndTimestamp = periodEnd }],
        };
        presents = new()
        {
            Spacing = 12, Gather = Align.Center, Children = [new IconView("gift", 63), presentsGiven, GivePresent],
        };
        Main = new Column
        {
            Spacing = 15,
            Children =
            [
                new Panel { Style = Plates.Field, Height = 114, Padding = new(27, 6), Children = [description] },
                Level, requirements, rewards, maxLevelReached, presents,
            ],
        };
        // Has to follow the assignment of Main, because the handler keeps the reference it is
        // given here and later hides that node.
        LevelUp = new(Main, Character, Confetti);
        var stage = new Panel
        {
            Style = Plates.Stage, Width = 510, Padding = new(0, 0, 0, 6), Children = [Character, GreetingAnchor, timer],
        };
        // Only the bubble of Appreciation gets a place here. The handler itself is a separate
        // node, the one that catches the taps, and is not part of this row.
        Add(new Row
        {
            Height = 840, Spacing = 30,
            Children = [stage, new UiNode { Width = 840, Children = [Main, Appreciation.Bubble, LevelUp] }],
        });
        CloseButton.Add(new UiElementRegisterer(UiElementType.FriendshipDialogCloseButton));
        // The text speaks only of presents that have run out, which fits Show, where IsAvailable
        // follows CanGivePresent and nothing else.
        GivePresent.Refused = () =>
            Get<IFloatingTextService>().ShowText(GivePresent, LocalizerParams.CreateText("friendship.noMorePresents"));
    }

    public UiNode Main { get; }
    public Confetti Confetti { get; } = new();
    public NpcCharacterDisplay Character { get; } = new() { Facing = 1, Margin = new(0, 0, 0, 66) };
    public NpcPresentAppreciationHandler Appreciation { get; } = new();
    public FriendshipLevelUpHandler LevelUp { get; }

    public FriendshipLevelDisplay Level { get; } = new(heartSize: 108)
    {
        Components = [new UiElementRegisterer(UiElementType.FriendshipDialogLevelDisplay)],
    };

    public Button GivePresent { get; } = new()
    {
        Label = new Localizer("friendship.givePresent"), Colors = Palette.Orange, MinWidth = 390,
        Margin = new(24, 0, 0, 0),
        Components = [Shortcut.MainButton(), new UiElementRegisterer(UiElementType.FriendshipDialogGivePresentButton)],
    };

    /// <summary>The resident's hello, from which a greeting's points fly.</summary>
    public Panel GreetingAnchor { get; } = new()
    {
        Style = Plates.Pill, Align = Align.Start, Margin = 18, Padding = new(27, 12), Active = false,
        Children = [new Localizer("friendship.hello") { Style = TextStyles.Heading }],
    };

    /// <summary>Only the screens of thanks and of a new level still answer the player.</summary>
    public bool IsBlocked
    {
        // One negated value goes to all three. Main contains the present button, so that is
        // blocked too, whereas the bubble and LevelUp are siblings of Main and keep their own
        // state.
        set => Main.Interactable = timer.Interactable = CloseButton.Interactable = !value;
    }

    public void Show(Friendship friendship)
    {
        var (level, points) = (friendship.Level, friendship.Points);
        // A level without a definition leaves the description without text instead of failing.
        description.Shows = npc.TryGetFriendshipLevelDefinition(level) is { } definition
            ? LocalizerParams.CreateText(npc.FriendshipDialogLocalizationKey(definition))
            : null;
        Level.Setup(level, points, npc);
        requirements.Setup(level, points, npc);
        rewards.Setup(level, npc);
        ShowPresentsGiven(friendship);

        // The row of presents and the message about the highest level exclude each other: with a
        // MaxLevel of 5, level 5 shows the message and level 4 the presents.
        maxLevelReached.Active = level == npc.MaxLevel;
        presents.Active = !maxLevelReached.Active;
        // Hidden once the points for the next level are met, even if presents are left; the count
        // beside it stays. Being out of presents only makes the button unavailable, so that it can
        // still explain itself.
        GivePresent.Active =
            !Get<IFriendshipServiceRequirementChecker>().IsPointRequirementForNextLevelMet(level, points, npc);
        GivePresent.IsAvailable = friendship.CanGivePresent;
    }

    /// <summary>
    /// Can be called alone to refresh the count after a present. It leaves the button as it is;
    /// only Show updates that.
    /// </summary>
    public void ShowPresentsGiven(Friendship friendship)
    {
        presentsGiven.Shows =
            LocalizerParams.CreateText("friendship.outOf", friendship.PresentsGiven, friendship.PresentsMax);
        presentsGiven.Style = friendship.CanGivePresent ? TextStyles.Number : TextStyles.Lacking(31);
    }

    /// <summary>
    /// Returns at once while the bubble plays for about 2.35 seconds: .3 to grow, 1.8 to stand and
    /// .25 to fade. The anchor is activated first because it starts out inactive.
    /// </summary>
    public void Greet()
    {
        Character.TriggerAnimation(npc, CharacterEmotion.Greeting, loop: false);
        Get<IAudioService>().Play("mention");
        GreetingAnchor.Active = true;
        new Sequence(GreetingAnchor)
            .Append(Tween.Scale(GreetingAnchor, 1, .3f, Ease.OutBack, from: 0))
            .Wait(1.8f)
            .Append(Tween.Fade(GreetingAnchor, 0, .25f));
    }

    /// <summary>
    /// The task covers the confetti alone; the sound is started and not waited for.
    /// </summary>
    public Task CelebratePresentAsync()
    {
        Get<IAudioService>().Play("bonus");
        return Confetti.PopAsync();
    }

    void ExplainPeriod()
    {
        // Read at each tap, so the text quotes the balancing data that is current then, not that
        // of the moment the dialog was built.
        var constants = Get<IBalancingDataService>().Current.Constants;
        Get<IFloatingTextService>().ShowText(timer, LocalizerParams.CreateText("friendship.period",
            constants.MaxSpawnNPCperPeriod, LocalizerParams.CreateDurationFixed(constants.FriendshipPeriodDuration)));
    }
}
