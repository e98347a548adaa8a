namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>The emblem of the player's guild; without one, the default.</summary>
public sealed class OwnGuildEmblem(float size) : CustomizableEmblem(size)
{
    protected override void OnEnabled()
    {
        Listen<GuildUpdatedEvent>(_ => Show());
        Show();
    }

    void Show() => Setup(Get<IGuildService>().CurrentGuild?.GuildVisualParam);
}
