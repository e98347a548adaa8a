using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Characters;

/// <summary>The people of the story, as figures and as pictures.</summary>
sealed class CharactersFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        foreach (var character in game.Options.Design.Characters)
        {
            game.Model(character.View, Shape);
            game.Get<Portraits>().AddIcon(character.Name, Shape);
        }

        void Shape(MeshBuilder b) => b.At(0, 0, 0, scale: 2).Add(game.Get<ModelLibrary>().Get("person/woman"));
    }
}
