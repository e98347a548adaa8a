/*
 * Shows how a resident reacts to a present and finishes when the reaction is over.
 * ShowAppreciationTextAsync picks either a full conversation or a single bubble; for the bubble it
 * activates this node and waits on tapped, which OnClick or the key handler completes. The node
 * that catches input and the visible Bubble are separate, so they are switched on and off
 * together.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <summary>
/// A resident's reaction to a present: a conversation, or one bubble. While the bubble shows, this covers the window
/// and waits for a tap, Enter or Space.
/// </summary>
sealed class NpcPresentAppreciationHandler : UiNode, IClickable
{
    readonly IconView presentIcon = new(size: 270);
    readonly Typewriter text = new() { Style = SpeechBalloon.Speech };
    readonly NameTag name = new();
    readonly Random random = new();
    /// <summary>
    /// Replaced for every bubble, since a completed source cannot be reset.
    /// </summary>
    TaskCompletionSource tapped = new();

    public NpcPresentAppreciationHandler()
    {
        Active = false;
        BlocksPointer = true;
        var balloon = new SpeechBalloon { Height = 360, Padding = new(60, 81, 60, 54), HasTail = false };
        balloon.Add(text);
        Bubble = new Column
        {
            Active = false, Gather = Align.Center, Spacing = 24,
            Children = [presentIcon, new UiNode { Children = [balloon, name, new NextStepIndicator()] }],
        };
    }

    /// <summary>The present and the words about it; the dialog gives them their place.</summary>
    public UiNode Bubble { get; }

    /// <summary>
    /// A conversation takes precedence over single lines; otherwise one of the lines is drawn at
    /// random, with three keys an index from 0 to 2. Missing data is logged, and with no keys
    /// nothing appears; in both cases the task simply completes, so the caller carries on.
    /// </summary>
    public async Task ShowAppreciationTextAsync(NpcType npc, NpcPresentType present)
    {
        if (npc.TryGetAppreciationData(present.Id) is not { } reaction)
            Log.Error<NpcPresentAppreciationHandler>(
                $"Failed to find appreciation data for present {present.Name} and npc {npc.Name}");
        else if (reaction.Conversation is { } conversation)
            await Get<IConversationService>().ShowConversationAsync(conversation);
        else if (npc.AppreciationLocalizationKeys(reaction).ToList() is { Count: > 0 } keys)
            await ShowSingleSpeechBubbleTextAsync(npc, present, keys[random.Next(keys.Count)]);
    }

    /// <summary>
    /// TrySetResult lets a second tap, or a tap together with a key, pass without an exception.
    /// </summary>
    public void OnClick(PointerEvent pointer) => tapped.TrySetResult();

    protected override void OnEnabled() => UntilOff(this.OnKey(UiInput.NextWords, () =>
    {
        if (Get<UiPointer>().HasSeen(this)) tapped.TrySetResult();
    }));

    async Task ShowSingleSpeechBubbleTextAsync(NpcType npc, NpcPresentType present, string key)
    {
        // Comes before the node is activated, so an earlier tap cannot close this bubble.
        tapped = new();
        presentIcon.Icon = present.Icon;
        name.Show(Get<IBalancingDataService>().Current.Characters[npc.Character]);
        Active = Bubble.Active = true;
        _ = Tween.Scale(presentIcon, 1, .35f, Ease.OutBack, from: 0);
        // Neither the icon nor the writing is awaited, so a tap closes the bubble even before the
        // text is complete.
        _ = text.WriteAsync(LocalizerParams.CreateText(key, LocalizerParams.CreateText(present.NameKey())));
        // Throws when the node is destroyed, so the wait does not outlive the dialog.
        await tapped.Task.WaitAsync(UntilDestroyed);
        Active = Bubble.Active = false;
    }
}
