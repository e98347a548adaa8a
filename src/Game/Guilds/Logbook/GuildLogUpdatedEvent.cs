using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Logbook;

/// <summary>The server has pushed new entries of the guild's log.</summary>
public readonly record struct GuildLogUpdatedEvent(IReadOnlyList<GuildLogParam> LogParams) : IGameEvent;
