/*
 * Turns typed text into a level between minLevel and maxLevel. Each change runs OnValidateInput,
 * which keeps the text, puts back the accepted one or rewrites it as a clamped number; losing
 * focus clamps as well. OnCreated has to read both limits before Reload, which falls back to
 * minLevel.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Forms;

/// <summary>The level from which a guild takes players: at least the one at which guilds open.</summary>
sealed class GuildRequiredLevelSelector : TextField
{
    int minLevel, maxLevel;
    string accepted = "";

    public GuildRequiredLevelSelector()
    {
        Changed = _ => OnValidateInput();
        FocusChanged = hasFocus =>
        {
            if (!hasFocus) ValidateInput();
        };
        Tools = [new IconView("star", 45)];
    }

    /// <summary>
    /// NumberStyles.None takes bare digits, so empty text, signs, spaces and numbers too big for an
    /// int give minLevel.
    /// </summary>
    public int GetSelectedRequiredLevel() =>
        int.TryParse(Text, NumberStyles.None, CultureInfo.InvariantCulture, out var level) ? level : minLevel;

    public void Reload() => Show(Get<IGuildService>().CurrentGuild?.MinJoinLevel ?? minLevel);

    protected override void OnCreated()
    {
        minLevel = Get<IFeatureUnlockService>().GuildFeatureUnlockAsset.Requirements?.MinPlayerLevel ?? 1;
        maxLevel = Get<IPlayerService>().MaxPlayerLevel;
        Reload();
    }

    /// <summary>A first character stays as it is typed: 1 may become 15. Later letters are rejected.</summary>
    void OnValidateInput()
    {
        // With limits 10 and 50, a first 1 is kept, 15 passes and 99 becomes 50.
        if (Text.Length <= 1) accepted = Text;
        else if (CountLetters(Text) <= CountLetters(accepted)) ValidateInput();
        else SetTextWithoutNotify(accepted);

        static int CountLetters(string text) => text.Count(typed => !char.IsAsciiDigit(typed));
    }

    /// <summary>
    /// Math.Clamp throws if minLevel is above maxLevel.
    /// </summary>
    void ValidateInput() => Show(Math.Clamp(GetSelectedRequiredLevel(), minLevel, maxLevel));

    void Show(int level) => SetTextWithoutNotify(accepted = level.ToString(CultureInfo.InvariantCulture));
}
