using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Quests.Characters;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>Brings the characters of each step to their places, and lights the one who speaks.</summary>
sealed class ConversationCharacterHolder : UiNode
{
    public const float FigureWidth = 580;
    const float FigureHeight = FigureWidth * 1.5f, MoveSeconds = .35f, FocusSeconds = .2f;

    /// <summary>Even a speaker in the second row is as large as those who listen in front.</summary>
    const float FocusScale = 1.19f;

    static readonly SKColor UnfocusedColor = Palette.White.Shaded(.8f);

    readonly ConversationGraph conversation;
    readonly Dictionary<Id<Character>, CharacterInstance> instances = [];
    ConversationStepNode? step;
    Sequence? positioning, focusing;
    Task? preloading;

    public ConversationCharacterHolder(ConversationGraph conversation)
    {
        this.conversation = conversation;
        var cast = conversation.Steps.SelectMany(each => each.Characters).Select(each => each.Character).Distinct();
        foreach (var character in cast)
            instances[character] = Add(new CharacterInstance
            {
                Width = FigureWidth, Height = FigureHeight, AlignX = Align.Center, AlignY = Align.End,
                Margin = new(0, 0, 0, 60), Pivot = new(.5f, 1), Active = false,
            });
    }

    /// <summary>Once in each step.</summary>
    public event Action? CharacterPositioningFinished;

    float WindowWidth => Get<UiRoot>().Size.X / ((UiNode)Parent!).Zoom;

    /// <summary>Ends when all pictures of the conversation are painted. Ask once it has been drawn.</summary>
    public Task StartNewConversationAsync() => preloading ?? Task.CompletedTask;

    public void SetCharactersWithStepNode(ConversationStepNode next)
    {
        focusing?.Complete();
        var before = Standing(step);
        var now = Standing(next);
        var seconds = next.Script.SkipCharacterAndSpeechBubbleTransition ? 0 : MoveSeconds;
        var moves = positioning = new(this);
        step = next;

        foreach (var (character, slot) in before.Where(each => !now.ContainsKey(each.Key)))
            MoveOut(moves, instances[character], slot, seconds);
        foreach (var (index, appearance) in next.Characters.Take(CharacterSlot.All.Count).Index())
        {
            var slot = CharacterSlot.All[index];
            var instance = instances[appearance.Character];
            instance.Appearance = appearance;
            instance.Active = true;
            if (index == next.FocusCharacterIndex) instance.MoveTo(this);
            if (!before.TryGetValue(appearance.Character, out var from))
                SetCharacterStartingValues(instance, slot, isSpeaking: index == next.FocusCharacterIndex);
            if (from is not null && from.IsLeft != slot.IsLeft)
                MoveCharacterToOtherSide(moves, instance, from, slot, seconds);
            else if (from != slot) MoveCharacter(moves, instance, slot.OnScreen, slot.SlotScale, seconds);
        }

        moves.OnEnd(OnCharacterPositioningFinished);
    }

    public void SkipCharacterAnimations()
    {
        positioning?.Complete();
        focusing?.Complete();
    }

    /// <summary>In the first frame their size is known, and all pictures are painted ahead.</summary>
    protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit) =>
        preloading ??= PreloadCharactersAsync(unit);

    Task PreloadCharactersAsync(float unit) => Task.WhenAll(
        from each in conversation.Steps
        from picture in each.Characters.Zip(CharacterSlot.All)
        select instances[picture.First.Character]
            .PreloadAsync(picture.First, picture.Second.Facing, new(FigureWidth, FigureHeight), unit));

    static Dictionary<Id<Character>, CharacterSlot> Standing(ConversationStepNode? step) =>
        (step?.Characters ?? []).Zip(CharacterSlot.All).DistinctBy(each => each.First.Character)
        .ToDictionary(each => each.First.Character, each => each.Second);

    void SetCharacterStartingValues(CharacterInstance instance, CharacterSlot slot, bool isSpeaking)
    {
        instance.SetColor(isSpeaking ? Palette.White : UnfocusedColor);
        Enter(instance, slot);
    }

    void Enter(CharacterInstance instance, CharacterSlot slot)
    {
        instance.Position = slot.OffScreen(WindowWidth);
        instance.Scale = new(slot.SlotScale);
        instance.Facing = slot.Facing;
    }

    void MoveOut(Sequence moves, CharacterInstance instance, CharacterSlot slot, float seconds)
    {
        MoveCharacter(moves, instance, slot.OffScreen(WindowWidth), slot.SlotScale, seconds);
        moves.Insert(seconds, () => instance.Active = false);
    }

    static void MoveCharacter(Sequence moves, CharacterInstance instance, Vector3 to, float scale, float seconds) =>
        moves.Insert(0, Tween.Move(instance, to, seconds, Ease.OutCubic))
            .Insert(0, Tween.Scale(instance, scale, seconds, Ease.OutCubic));

    void MoveCharacterToOtherSide(
        Sequence moves, CharacterInstance instance, CharacterSlot from, CharacterSlot to, float seconds) =>
        moves.Insert(0, Tween.Move(instance, from.OffScreen(WindowWidth), seconds, Ease.InCubic))
            .Insert(seconds, () => Enter(instance, to))
            .Insert(seconds, Tween.Move(instance, to.OnScreen, seconds, Ease.OutCubic));

    void OnCharacterPositioningFinished()
    {
        positioning = null;
        CharacterPositioningFinished?.Invoke();
        UpdateCharacterFocus(step!);
    }

    void UpdateCharacterFocus(ConversationStepNode current)
    {
        if (current.FocusCharacterIndex >= current.Characters.Count) return;
        focusing = new(this);
        foreach (var (index, (appearance, slot)) in current.Characters.Zip(CharacterSlot.All).Index())
        {
            var instance = instances[appearance.Character];
            var isSpeaking = index == current.FocusCharacterIndex;
            var color = isSpeaking ? Palette.White : UnfocusedColor;
            focusing.Insert(0, instance.AdjustColorTween(FocusSeconds, color, Ease.OutQuad))
                .Insert(0, Tween.Scale(instance, slot.SlotScale * (isSpeaking ? FocusScale : 1), FocusSeconds));
        }
    }
}
