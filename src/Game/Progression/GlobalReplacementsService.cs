/*
 * Writes the names of player, dog, guild and islands into the localization service whenever they
 * change, so that texts can hold them as placeholders. Player and island names pass through
 * Localize, so they are also written anew when the language changes; dog and guild names are taken
 * as they are.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression;

/// <summary>Lets all texts call things by their given names: {player}, {dog}, {home}, {guild}.</summary>
sealed class GlobalReplacementsService : GameService
{
    protected override void Initialize()
    {
        var texts = Get<ILocalizationService>();
        var player = Get<IPlayerService>();
        player.PlayerName.Watch(_ => SetPlayerName());
        texts.Language.Watch(_ => SetPlayerName());
        Events.AddListener<RenamableObjectsUpdatedEvent>(_ => SetDogName());
        Events.AddListener<RenamableNameChangedEvent>(_ => SetDogName());
        // Without a guild, null is passed on in place of the name.
        Events.AddListener<GuildUpdatedEvent>(
            _ => texts.SetGlobalReplacement("guild", Get<IGuildService>().CurrentGuild?.Name));
        // Each pass has its own name and Call, so a change rewrites only that island's
        // replacement, under its design name.
        foreach (var island in Design.BuildingGrounds)
        {
            var name = player.IslandName(island.Id);
            name.Watch(_ => Call());
            texts.Language.Watch(_ => Call());

            void Call() => texts.SetGlobalReplacement(island.Name, texts.Localize(name.Current).Text);
        }
    }

    void SetPlayerName()
    {
        var texts = Get<ILocalizationService>();
        var name = PlayerNames.ToText(Get<IPlayerService>().PlayerName.Current);
        texts.SetGlobalReplacement("player", texts.Localize(name).Text);
    }

    void SetDogName()
    {
        // If no name is found, the replacement stays as it was.
        if (Get<IRenamableObjectService>().TryGetRenamableName(RenamableObjectType.RenamableLuckyTreatDog, out var dog))
            Get<ILocalizationService>().SetGlobalReplacement("dog", dog);
    }
}
