using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>Playing together.</summary>
sealed class GuildFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new NoGuild());
}
