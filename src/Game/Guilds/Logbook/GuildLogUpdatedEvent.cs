using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Logbook;

/// <summary>The server has pushed new entries of the guild's log.</summary>
public readonly record struct GuildLogUpdatedEvent(IReadOnlyList<GuildLogParam> LogParams) : IGameEvent;
