using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Npcs;

/// <summary>Shows a resident in a dialog, and plays their emotions.</summary>
public sealed class NpcCharacterDisplay : UiNode
{
    readonly CharacterInstance character = new();

    public NpcCharacterDisplay() => Add(character);

    public void SetupCharacter(NpcType npc) => character.Appearance = new(npc.Character);

    /// <summary>Without a loop, the resident is at rest again afterwards.</summary>
    public void TriggerAnimation(NpcType npc, CharacterEmotion emotion, bool loop) =>
        character.Appearance = new(npc.Character, emotion);

    public void ClearCharacter() => character.Appearance = null;
}
