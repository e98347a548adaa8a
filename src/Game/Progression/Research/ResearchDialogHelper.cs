using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using SkiaSharp;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Research;

static class ResearchDialogHelper
{
    /// <summary>For levels and bonuses that research brings.</summary>
    public static readonly TextStyle GainStyle = TextStyles.Number with { Color = Palette.Green.Bottom.Shaded(.72f) };

    /// <summary>Floats up what a locked book still needs: the player's level first, then more research.</summary>
    public static Task OnLockPressedAsync(ResearchType research, int currentCategoryLevel, UiNode pressed)
    {
        var tools = pressed.Stage.Tools;
        var missingResearch = (research.Requirements?.MinCategoryLevel ?? 0) - currentCategoryLevel;
        var text = MissingPlayerLevel(research, tools.Get<IPlayerFacts>()) is { } level
            ? CreateText("research.requiredLevel", level)
            : missingResearch >= 1 ? CreateText("research.finishResearch", missingResearch) : null;
        return text is null ? Task.CompletedTask : tools.Get<IFloatingTextService>().ShowTextAsync(pressed, text);
    }

    /// <summary>The level that the research asks for, if the player is below it.</summary>
    public static int? MissingPlayerLevel(ResearchType research, IPlayerFacts player) =>
        research.Requirements?.Check(player).MissingPlayerLevels >= 1 ? research.Requirements.MinPlayerLevel : null;

    public static SKColor ColorOr(string written, SKColor usual) => written == "" ? usual : SKColor.Parse(written);
}
