using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>Playing together.</summary>
sealed class GuildFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new GuildService());
        game.Service(new GuildConditions(game.Stage.Tools, game.Stage.Events));
        AddMembership(game);
        var help = game.Service(new GuildHelpService());
        game.Received<OrderHelpInfoResponse>(answer => help.SetOrderHelpParams(answer.OrderHelp));
        game.Received<HelpFulfillOrderResponse>(answer => help.SetOrderHelpParams(answer.OrderHelp));
        game.AfterLogin("OrderHelpInfo", help.RequestOrderHelpInfoAsync);
        AddScenes(game);
    }

    static void AddMembership(GameSetup game)
    {
        game.Service(new OwnGuild());
        game.Service(new GuildGround());
        game.Service(new GuildFlows());
        game.Service(new GuildJoining());
        game.Service(new GuildManagement());
        game.Service(new GuildMemberManagement());
        game.Service(new GuildInboxManagement());
        game.Service(new GuildSearchLogic());
        var news = game.Service(new GuildNews());
        game.GameState(GameStateStep.Guild, news.TakeAsync);
        game.Received<CreateGuildResponse>(news.Take);
        game.Received<JoinGuildResponse>(news.Take);
        game.IgnorePushes(news.IsOfLostGuild);
        game.Push<GuildUpdateResponse>(push => news.TakePushed(push.Guild));
        game.Push<UpdateGuildResponse>(push => news.TakePushed(push.Guild));
        game.Push<GuildMemberUpdateResponse>(news.Take);
        game.Push<GuildMemberCountNotification>(news.Take);
        game.Push<GuildInvitationNotification>(news.Take);
    }

    static void AddScenes(GameSetup game)
    {
        game.Scene("guild/welcome", () => new WelcomeToGuildDialog(Sample(members: 12), probationSeconds: 7200));
        game.Scene("guild/leave", () =>
            MembershipDialogs.Leave(Sample(members: 12), new() { Name = "Marlin" }, probation: 1800));
        game.Scene("guild/leave-when-joining", () =>
            MembershipDialogs.LeaveWhenJoining(Sample(members: 1), null, probation: 1800));
        game.Scene("guild/level", () =>
        {
            var display = new GuildLevelDisplay(game.Options.Design.Guild.Experience);
            var advance = new Button { Icon = "up", AlignY = Align.Center };
            advance.Action = () => display.Show(level: 2, held: 1250, isAnimated: true);
            return new Row { Spacing = 30, Children = [display, advance] };
        });

        static GuildParam Sample(int members) => new() { Name = "Salty Gulls", MemberCount = members };
    }
}
