/*
 * Decides what keeps a research locked and how that is told to the player. LockReason picks one
 * reason, using MissingPlayerLevel for the level, and OnLockPressedAsync floats that reason over
 * the pressed node. A style and a colour fallback for the research views are kept here too.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using SkiaSharp;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Research;

static class ResearchDialogHelper
{
    /// <summary>For levels and bonuses that research brings.</summary>
    public static readonly TextStyle GainStyle = TextStyles.Number with { Color = Palette.Green.Bottom.Shaded(.72f) };

    /// <summary>What a locked book still needs: the player's level first, then more research.</summary>
    public static LocalizerParams? LockReason(ResearchType research, int currentCategoryLevel, IPlayerFacts player)
    {
        if (MissingPlayerLevel(research, player) is { } level) return CreateText("research.requiredLevel", level);
        // With a required category level of 5 and a current one of 3, two more are asked for. A
        // missing requirement counts as 0, and a level that is reached or passed gives null.
        var missingResearch = (research.Requirements?.MinCategoryLevel ?? 0) - currentCategoryLevel;
        return missingResearch >= 1 ? CreateText("research.finishResearch", missingResearch) : null;
    }

    public static Task OnLockPressedAsync(ResearchType research, int currentCategoryLevel, UiNode pressed)
    {
        // A static class has no services of its own, so they are taken from the stage of the
        // pressed node.
        var tools = pressed.Stage.Tools;
        return LockReason(research, currentCategoryLevel, tools.Get<IPlayerFacts>()) is { } reason
            ? tools.Get<IFloatingTextService>().ShowTextAsync(pressed, reason)
            : Task.CompletedTask;
    }

    /// <summary>The level that the research asks for, if the player is below it.</summary>
    public static int? MissingPlayerLevel(ResearchType research, IPlayerFacts player) =>
        research.Requirements?.Check(player).MissingPlayerLevels >= 1 ? research.Requirements.MinPlayerLevel : null;

    /// <summary>
    /// Only an empty text falls back to the usual colour; a malformed one makes Parse throw.
    /// </summary>
    public static SKColor ColorOr(string written, SKColor usual) => written == "" ? usual : SKColor.Parse(written);
}
