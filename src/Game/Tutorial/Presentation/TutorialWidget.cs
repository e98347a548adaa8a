using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;
using System.Numerics;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

public enum WidgetPosition
{
    Center = 0,
    Bottom = 1,
    Top = 2,
    BottomLeft = 3,
    BottomRight = 4,
    TopLeft = 5,
    TopRight = 6,
}

/// <summary>What somebody says in the tutorial, and where.</summary>
/// <param name="LocalizationKey">Of the text.</param>
public sealed record TutorialWidgetProperties(CharacterAppearance CharacterAppearance, string LocalizationKey)
{
    public IReadOnlyList<LocalizerParams> Placeholders { get; init; } = [];

    public WidgetPosition WidgetPosition { get; init; } = WidgetPosition.Bottom;

    /// <summary>Layout units from there, to the right and down.</summary>
    public Vector2 PositionOffset { get; init; }

    /// <summary>Whether a tap goes on. Otherwise something else ends it.</summary>
    public bool AllowSkip { get; init; }

    /// <summary>Seconds before a tap may go on.</summary>
    public float SkipDelay { get; init; }
}

/// <summary>
/// Somebody's head and words beside the island, which stays in play. A tap anywhere shows the whole text at once, and
/// goes on if it may be skipped by then.
/// </summary>
sealed class TutorialWidget : UiNode, IUpdated
{
    internal static readonly InputAction TutorialWidgetContinue =
        new("TutorialWidgetContinue", new Press(Key.MouseLeft, Key.Enter, Key.PadEnter, Key.Space)) { OverUi = true };

    readonly CharacterInstance character = new() { Width = 186, Height = 186 };
    readonly SpeechBalloon balloon = new()
    {
        Padding = new(48, SpeechBalloon.TailHeight + 24, 60, 30), HasTail = false,
    };

    readonly Typewriter text = new() { Style = SpeechBalloon.Speech with { Size = 33 } };
    readonly NextStepIndicator nextStep = new() { Active = false };
    readonly UiNode catcher = new() { BlocksPointer = true, Active = false };
    readonly Row content;
    CancellationTokenSource? skipActivation;
    readonly WidgetPlace place;
    TutorialWidgetProperties? said;
    bool canSkip, isPressed;

    public TutorialWidget()
    {
        Name = "tutorial widget";
        balloon.Add(text);
        var head = new PressArea { AlignY = Align.End, Action = Repeat, Children = [character] };
        var words = new UiNode { Grow = 1, AlignY = Align.End, Children = [balloon, nextStep] };
        content = new()
        {
            Spacing = 6, MaxWidth = 960, Children = [head, words],
        };
        Children = [catcher, content];
        place = new(content, head, words);
    }

    public Action? SkipRequested { get; set; }

    public void UpdateWidgetDisplay(TutorialWidgetProperties properties)
    {
        canSkip = isPressed = false;
        nextStep.Active = false;
        // A click that only goes on must not also press what lies under it.
        catcher.Active = properties.AllowSkip;
        character.Appearance =
            properties.CharacterAppearance with { AppearanceType = CharacterAppearanceType.PortraitRounded };
        said = properties;
        Say(properties);
        place.Want(properties.WidgetPosition);
        Update(0);
        content.Position = new(properties.PositionOffset, 0);
        Tween.Scale(content, 1, .3f, Ease.OutBack, from: .8f);
        InBackground(() => ActivateSkipAfterDelayAsync(properties));
    }

    /// <summary>Goes in its own time; nobody waits for it.</summary>
    public void Leave()
    {
        Interactable = false;
        SkipRequested = null;
        if (!IsEnabled) Destroy();
        else Tween.Fade(this, 0, .15f).OnEnd(Destroy);
    }

    /// <summary>
    /// Makes way for dialogs and for the names on the map, and steps aside for what the player is to look at. Whoever
    /// waits for a tap to go on stays.
    /// </summary>
    public void Update(float delta)
    {
        var views = Get<IUiStackingService>();
        content.Active = catcher.Active || !views.IsCategoryInUse(UiStackingCategory.Dialog)
            && !views.IsCategoryInUse(UiStackingCategory.Tutorial)
            && !Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.SeamlessZoomMode);
        if (content.Active && !catcher.Active && Parent is UiNode board) place.StepAside(board, delta);
    }

    protected override void OnEnabled()
    {
        var input = Get<IInputService>();
        UntilOff(input.InputStarted.Add(TutorialWidgetContinue, _ => isPressed = !IsTyping(input)));
        UntilOff(input.InputCanceled.Add(TutorialWidgetContinue, _ => OnTap()));
    }

    protected override void OnDestroyed() => skipActivation?.Cancel();

    /// <summary>For whoever presses the head, which may stand there without the words.</summary>
    void Repeat()
    {
        if (said is null) return;
        place.ShowWords();
        Say(said);
    }

    void Say(TutorialWidgetProperties properties)
    {
        var words = LocalizerParams.CreateText(properties.LocalizationKey, [.. properties.Placeholders]);
        InBackground(() => text.WriteAsync(words));
    }

    async Task ActivateSkipAfterDelayAsync(TutorialWidgetProperties properties)
    {
        skipActivation?.Cancel();
        if (!properties.AllowSkip) return;
        var token = (skipActivation = new()).Token;
        await Stage.Loop.Delay(properties.SkipDelay, token);
        canSkip = true;
        nextStep.Active = true;
    }

    /// <summary>Space and Enter belong to a text field while it has the focus.</summary>
    bool IsTyping(IInputService input) => Get<UiPointer>().Focused is not null && !input.IsPointerPressed;

    /// <summary>Counts only for the words that were there at its press.</summary>
    void OnTap()
    {
        if (!isPressed) return;
        text.Finish();
        if (!canSkip) return;
        // The words may stay for long, and the player goes on with the island.
        canSkip = nextStep.Active = catcher.Active = false;
        SkipRequested?.Invoke();
    }
}
