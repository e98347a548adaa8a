using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>Playing together.</summary>
sealed class GuildFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new NoGuild());
        var help = game.Service(new GuildHelpService());
        game.Received<OrderHelpInfoResponse>(answer => help.SetOrderHelpParams(answer.OrderHelp));
        game.Received<HelpFulfillOrderResponse>(answer => help.SetOrderHelpParams(answer.OrderHelp));
        game.Scene("guild/level", () =>
        {
            var display = new GuildLevelDisplay(game.Options.Design.Constants.Experience);
            var advance = new Button { Icon = "up", AlignY = Align.Center };
            advance.Action = () => display.Show(level: 2, held: 1250, isAnimated: true);
            return new Row { Spacing = 30, Children = [display, advance] };
        });
    }
}
