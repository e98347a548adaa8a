/*
 * Plays a short overlay with a happy customer, a line of text and a row of item icons, then
 * switches itself off. Show resets all of it, starts one Hop per icon and schedules two fades, and
 * the end of the second makes the panel inactive. Both fades are kept in fields so that the next
 * Show can stop them first.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;

/// <summary>Covers a delivered order for a moment: its goods hop into the arms of whoever wanted them.</summary>
sealed class OrderThanks : Panel
{
    const float Seconds = 1.4f, HopSeconds = .4f, HopPause = .09f, LeavingSeconds = .12f;

    static readonly ParticleEffect Glitter = new()
    {
        Spread = 3.2f, Speed = new(300, 800), Drag = 3, Life = new(.4f, .8f), Size = new(24, 54), FadeOut = .4f,
    };

    readonly CharacterInstance customer = new() { Width = 260, Height = 390, AlignX = Align.Center };
    readonly Localizer words = new() { Style = TextStyles.Heading };
    readonly Row goods = new() { Gather = Align.Center, Height = 96 };
    readonly Column scene;
    readonly Sparkles sparkles = new(Glitter, new(0));
    Tween? leaving, fading;

    public OrderThanks()
    {
        Style = Plates.Stage;
        Padding = 24;
        Active = false;
        scene = new() { Spacing = 12, Gather = Align.Center, Children = [words, customer, goods] };
        Children = [scene, sparkles];
    }

    public void Show(Id<Character> character, IReadOnlyList<ItemTransaction> delivered, string textKey)
    {
        Active = Parent!.IsInSight;
        if (!Active) return;
        customer.Appearance = new(character, CharacterEmotion.Happy);
        words.Shows = LocalizerParams.CreateText(textKey);
        goods.DestroyChildren();
        // The offset is counted from the middle of the row: three goods get 1, 0 and -1, two get
        // 0.5 and -0.5.
        foreach (var (i, good) in delivered.Index())
            Hop(goods.Add(new ItemIcon(good.Item, 96) { HasTooltip = false }), (delivered.Count - 1) / 2f - i, i);
        Tween.Scale(customer, 1, .3f, Ease.OutBack, from: .7f);
        // A fade left from an earlier call would dim the new scene, and its end would switch the
        // panel off too soon.
        leaving?.Kill();
        fading?.Kill();
        scene.Opacity = Opacity = 1;
        // The words are gone before what lies under them shows through.
        leaving = Tween.Fade(scene, 0, LeavingSeconds).After(Seconds);
        // Starts 1.52 s after Show and ends at 1.72 s.
        fading = Tween.Fade(this, 0, .2f).After(Seconds + LeavingSeconds).OnEnd(() => Active = false);
    }

    protected override void OnDisabled() => Active = false;

    /// <param name="toMiddle">In icons, to the right.</param>
    void Hop(ItemIcon icon, float toMiddle, int turn)
    {
        // The third icon, turn 2, starts at .33 s and lands at .73 s.
        var start = .15f + turn * HopPause;
        Tween.Move(icon, new(toMiddle * 96, -180, 0), HopSeconds, Ease.OutBack).After(start);
        Tween.Scale(icon, 0, .12f, Ease.InQuad).After(start + HopSeconds).OnEnd(() =>
        {
            // An icon can land after the panel was disabled; nothing reacts to it then.
            if (!IsEnabled) return;
            sparkles.Emit(8, sparkles.Size / 2 + new Vector2(0, 60));
            Tween.PunchScale(customer, new(.06f), .2f);
        });
    }
}
