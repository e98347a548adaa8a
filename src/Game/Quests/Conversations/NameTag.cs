using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.Characters.Figures;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>The speaker's name in their colour, on the upper edge of a <see cref="SpeechBalloon"/>.</summary>
public sealed class NameTag : Panel
{
    readonly Localizer name = new();

    public NameTag()
    {
        Height = 75;
        MinWidth = 225;
        AlignX = Align.Start;
        AlignY = Align.Start;
        Margin = new(75, 0);
        Padding = new(36, 3, 36, 9);
        BlocksPointer = false;
        Add(name);
    }

    public void Show(Character speaker)
    {
        var colors = Get<FigureLibrary>().ColorsOf(speaker.Id);
        Style = Plates.Button(colors);
        name.Style = TextStyles.On(colors, 40);
        name.Shows = LocalizerParams.CreateText(speaker.CharacterNameLocalizationKey);
        Active = true;
    }
}

/// <summary>A bobbing arrow in a balloon's corner: a tap goes on.</summary>
public sealed class NextStepIndicator : UiNode
{
    public NextStepIndicator()
    {
        Width = 45;
        Height = 36;
        Align = Align.End;
        Margin = new(48, 36);
    }

    protected override void OnEnabled() =>
        Tween.Move(this, new(0, 9, 0), .45f, Ease.InOutSine, from: Vector3.Zero).Repeat(backAndForth: true);

    protected override Picture Look(int width, int height) => new Tip(width, height, Palette.Orange.Bottom);
}
