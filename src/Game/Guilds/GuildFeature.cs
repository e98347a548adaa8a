using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>Playing together.</summary>
sealed class GuildFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new NoGuild());
        game.Scene("guild/level", () =>
        {
            var display = new GuildLevelDisplay(game.Options.Design.Constants.Experience);
            var advance = new Button { Icon = "up", AlignY = Align.Center };
            advance.Action = () => display.Show(level: 2, held: 1250, isAnimated: true);
            return new Row { Spacing = 30, Children = [display, advance] };
        });
    }
}
