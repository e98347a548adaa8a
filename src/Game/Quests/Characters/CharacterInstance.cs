using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Quests.Characters;

/// <summary>
/// A living picture of a character, as large as fits: whole (2 : 3), head and shoulders, or in a disc (both square).
/// </summary>
public sealed class CharacterInstance(CharacterAppearance? appearance = null) : UiNode
{
    public CharacterInstance(Id<Character> character, CharacterAppearanceType type, CharacterEmotion emotion = default)
        : this(new CharacterAppearance(character, emotion, type)) { }

    /// <summary>None shows nothing.</summary>
    public CharacterAppearance? Appearance { get; set => SetLook(ref field, value); } = appearance;

    public void SetColor(SKColor targetColor) => Tint = new(targetColor);

    public Tween AdjustColorTween(float duration, SKColor targetColor, Ease ease) =>
        Tween.Color(this, Tint.Color, targetColor, duration, SetColor, ease);

    protected override Picture? Look(int width, int height) => Appearance is { } shown
        ? new Icon(Get<IBalancingDataService>().Current.Characters[shown.Character].Name, Math.Min(width, height))
        : null;
}
