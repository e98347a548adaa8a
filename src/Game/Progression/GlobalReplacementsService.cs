using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression;

/// <summary>Lets all texts call the player and the islands by the names they were given: {player}, {home}.</summary>
sealed class GlobalReplacementsService : GameService
{
    protected override void Initialize()
    {
        var (texts, player) = (Get<ILocalizationService>(), Get<IPlayerService>());
        player.PlayerName.Watch(name => texts.SetGlobalReplacement("player", name));
        foreach (var island in Design.BuildingGrounds)
        {
            var name = player.IslandName(island.Id);
            name.Watch(_ => Call());
            texts.Language.Watch(_ => Call());

            void Call() => texts.SetGlobalReplacement(island.Name, texts.Localize(name.Current).Text);
        }
    }
}
