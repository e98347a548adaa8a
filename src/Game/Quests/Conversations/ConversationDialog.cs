using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>Walks a conversation step by step. Answers true if the player has reached its end or skipped it.</summary>
public sealed class ConversationDialog : View<bool>
{
    /// <summary>Seconds before the skip button appears.</summary>
    internal const float GeneralConversationSkipDelay = .5f;

    const string TrackingActionType = "skipConversation";
    const int NoTutorialStep = -1;

    readonly ConversationGraph conversation;
    readonly ConversationCharacterHolder characters;
    readonly ConversationInputHandler input = new();
    readonly SpeechBubble bubble = new();
    readonly Button skip;
    readonly Shortcut skipKey = new(UiInput.Back) { IsOn = false };
    ConversationSoundActionNode[] sounds = [];
    ConversationStepNode? step;

    public ConversationDialog(ConversationGraph conversation)
    {
        this.conversation = conversation;
        characters = new(conversation);
        skip = new()
        {
            Label = new Localizer("conversation.skip"), Action = Skip, Active = false, Margin = 30,
            AlignX = Align.End, AlignY = Align.Start, Components = [skipKey],
        };

        // Of a fixed size, so that everything on it shrinks together in a small window.
        var scene = new UiNode
        {
            Width = 1600, Height = 1080, AlignX = Align.Center, AlignY = Align.End, Children = [characters, bubble],
        };
        Children = [input, scene, skip];
    }

    public override UiStackingCategory StackingCategory =>
        conversation.ShouldBeOnTop ? UiStackingCategory.Tutorial : UiStackingCategory.Dialog;

    public override DarkenBackgroundType? Darkening => conversation.OverlayStyle switch
    {
        OverlayStyle.NoOverlay => DarkenBackgroundType.OnlyRaycastTarget,
        OverlayStyle.BottomTopOverlay => DarkenBackgroundType.TopBottom,
        _ => DarkenBackgroundType.Full,
    };

    public override bool ClosesOnBackgroundTap => false;
    public override bool HidesDialogsBehind => !conversation.ShouldBeOnTop;

    int PlayerLevel => Get<IPlayerService>().PlayerLevel.Current;

    protected override void OnCreated()
    {
        characters.CharacterPositioningFinished += bubble.StartShowingText;
        bubble.SpeechBubbleTextShown += input.StartNextStepDelay;
        // Struck for what came before, it would skip all that is about to be said.
        bubble.SpeechBubbleTextShown += () => skipKey.IsOn = true;
        bubble.ChoiceMade += OnChoiceNodeMade;
        input.SkipDelayFinished += bubble.AllowGoingOn;
        input.SkipAnimationsRequested += OnSkipAnimationsRequested;
        input.NextStepRequested += GoToNextConversationStepNode;
    }

    protected override void OnStarted()
    {
        if (conversation.GetFirstConversationStepNode(PlayerLevel) is not { } first)
        {
            Log.Error<ConversationGraph>("First node not found");
            Log.Error<ConversationDialog>($"_conversationStepNode shouldn't be null in {conversation.Name}");
            CompleteWithDefault();
            return;
        }

        if (conversation.CanSkipConversation) InBackground(ShowSkipButtonAsync);
        InBackground(() => BeginAsync(first));
    }

    /// <summary>The figures and the skip button need the room.</summary>
    protected override void OnEnabled() => UntilOff(Get<IHud>().Hide(HudPlace.All));

    protected override void OnDestroyed() => SetCurrentStep(null);

    protected override Task ShowAsync()
    {
        if (!Shown.IsCompleted) Opacity = 0;
        return Tween.Fade(this, 1, .15f).Ended;
    }

    protected override Task HideAsync() => Tween.Fade(this, 0, .18f, Ease.InQuad).Ended;

    /// <summary>The characters are painted while the dialog fades in.</summary>
    async Task BeginAsync(ConversationStepNode first)
    {
        await Shown.WaitAsync(UntilDestroyed);
        await characters.StartNewConversationAsync().WaitAsync(UntilDestroyed);
        await Stage.Loop.Until(() => !IsCovered, UntilDestroyed);
        if (!Ended.IsCompleted) PerformNodeStep(first);
    }

    async Task ShowSkipButtonAsync()
    {
        await Stage.Loop.Delay(GeneralConversationSkipDelay, UntilDestroyed);
        skip.Active = true;
    }

    void SetCurrentStep(ConversationStepNode? next)
    {
        foreach (var sound in sounds) sound.ExitNode();
        step = next;
        var keys = next?.Script.Sounds ?? [];
        sounds = [.. keys.Select(key => new ConversationSoundActionNode(Get<IAudioService>(), key))];
        foreach (var sound in sounds) sound.EnterNode();
    }

    void PerformNodeStep(ConversationStepNode next)
    {
        SetCurrentStep(next);
        foreach (var sound in sounds) sound.ExecuteAction();
        input.SetupConversationStep(next);
        bubble.ShowConversationStep(next);
        characters.SetCharactersWithStepNode(next);
    }

    void GoToNextConversationStepNode()
    {
        if (step?.GetNextConversationStepNode(PlayerLevel) is not { } next) Complete(true);
        else
        {
            bubble.PlayNextStepAnimation();
            PerformNodeStep(next);
        }
    }

    void OnChoiceNodeMade(int index)
    {
        if (step?.Choice?.GetConditionNextNode(index) is { } next) PerformNodeStep(next);
        else
        {
            Log.Error<ConversationDialog>(
                $"Choice in {conversation.Name} had non existing choice follower index {index}");
            Complete(true);
        }
    }

    void OnSkipAnimationsRequested()
    {
        bubble.SkipTextAnimation();
        characters.SkipCharacterAnimations();
    }

    void Skip()
    {
        Get<ITrackingHelper>().SendEarlyGameFunnel(NoTutorialStep, TrackingActionType, conversation.Name);
        Complete(true);
    }
}
