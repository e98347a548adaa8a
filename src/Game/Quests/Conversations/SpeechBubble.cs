/*
 * Shows one conversation step at a time and reports back through two events. ShowConversationStep
 * has to come first, as it stores the step that StartShowingText and AllowGoingOn read.
 * StartShowingText then places the name, types the text, brings up the answers if there is a
 * choice and raises SpeechBubbleTextShown. The answers can't be pressed until the owner calls
 * AllowGoingOn, and a press is passed on through ChoiceMade.
 */
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>The speaker's name, the text letter by letter, and then a sign to go on or two answers.</summary>
sealed class SpeechBubble : Column
{
    /// <summary>
    /// A floor for the script's multiplier, so that zero or a negative number never reaches the
    /// typewriter.
    /// </summary>
    const float SlowestSpeed = .001f;

    /// <summary>From the middle of the speaker's name to the balloon's tail.</summary>
    const float TailBesideName = 144;

    readonly SpeechBalloon balloon = new() { Height = 270, Padding = new(84, 66, 96, 36) };
    readonly Typewriter text = new() { Style = SpeechBalloon.Speech };
    readonly NameTag nameTag = new() { AlignX = Align.Center };
    readonly NextStepIndicator indicator = new();
    readonly Button[] answers;
    /// <summary>
    /// Null until the first ShowConversationStep, which is why the other methods must not run
    /// before it.
    /// </summary>
    ConversationStepNode? step;

    public SpeechBubble()
    {
        MaxWidth = 1380;
        AlignY = Align.End;
        Margin = new(36, 30);
        Active = false;
        // Has to come before Children, which takes in this same array.
        answers = [Answer(0), Answer(1)];
        Children =
        [
            new Column { AlignX = Align.Center, Spacing = 15, Children = answers },
            new UiNode { Children = [balloon, nameTag, indicator] },
        ];
        balloon.Add(text);
    }

    public event Action? SpeechBubbleTextShown;

    /// <summary>0 for the first answer, 1 for the second.</summary>
    public event Action<int>? ChoiceMade;

    /// <summary>
    /// Clears what the last step left behind before the bubble becomes visible. The tail's side and
    /// distance stay as they were, which doesn't show for a narrator because the tail is off.
    /// </summary>
    public void ShowConversationStep(ConversationStepNode next)
    {
        step = next;
        balloon.Style = next.Script.Style;
        balloon.HasTail = !next.Script.IsNarrator;
        nameTag.Active = false;
        indicator.Active = false;
        text.Shows = null;
        foreach (var answer in answers)
        {
            answer.Active = false;
            answer.Interactable = false;
        }

        Active = true;
    }

    public void StartShowingText() => InBackground(async () =>
    {
        // Read once, so that name, text and choice belong to the same step even if the field
        // changes during the wait.
        var current = step!;
        UpdateNameNode(current);
        text.SpeedMultiplier = MathF.Max(SlowestSpeed, (float)current.Script.TextAppearanceSpeedMultiplier);
        await text.WriteAsync(LocalizerParams.CreateText(current.SpeechBubbleLocalizationKey));
        if (current.Choice is { } choice)
        {
            UpdateChoice(0, choice.FirstChoiceLocalizationKey);
            UpdateChoice(1, choice.SecondChoiceLocalizationKey);
        }

        // The bubble may have been removed while the text was being typed.
        if (Exists) SpeechBubbleTextShown?.Invoke();
    });

    /// <summary>
    /// Touches the typewriter alone. The answers and the event still come from StartShowingText
    /// once its wait is over.
    /// </summary>
    public void SkipTextAnimation() => text.Finish();

    public void AllowGoingOn()
    {
        indicator.Active = step!.CheckDialogSkippable();
        // Without a choice the buttons are enabled too but stay hidden, since UpdateChoice is what
        // activates them.
        foreach (var answer in answers) answer.Interactable = true;
    }

    public void PlayNextStepAnimation()
    {
        Get<IAudioService>().Play("tab");
        Tween.Scale(balloon, 1, .22f, Ease.OutBack, from: .96f);
    }

    void UpdateNameNode(ConversationStepNode current)
    {
        if (current.Script.IsNarrator) return;
        var slot = CharacterSlot.All[current.FocusCharacterIndex];
        balloon.IsMirrored = !slot.IsLeft;
        // X counts from the middle, so its size is the distance on either side and IsMirrored
        // picks the side. A speaker at -500 or 500 gives 356, which puts the tail 144 nearer the
        // middle than the name.
        balloon.TailFromMiddle = MathF.Abs(slot.OnScreen.X) - TailBesideName;
        nameTag.Position = new(slot.OnScreen.X, 0, 0);
        var speaker = current.Characters[current.FocusCharacterIndex].Character;
        nameTag.Show(Get<IBalancingDataService>().Current.Characters[speaker]);
    }

    /// <summary>
    /// Makes the answer visible but not yet pressable; AllowGoingOn does that.
    /// </summary>
    void UpdateChoice(int index, string key)
    {
        var answer = answers[index];
        answer.Label = new Localizer(key);
        answer.Active = true;
        Tween.Scale(answer, 1, .25f, Ease.OutBack, from: .6f);
    }

    /// <summary>
    /// The event is read at the press, so handlers added after construction are called too.
    /// </summary>
    Button Answer(int index) => new()
    {
        Colors = Palette.Orange, MinWidth = 480, MaxWidth = 780, Height = 87,
        Action = () => ChoiceMade?.Invoke(index),
    };
}
