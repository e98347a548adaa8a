/*
 * Builds a column of text fields in different states: empty with a hint, filled, password, mixed
 * scripts and several lines.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

static class TypingScenes
{
    public static UiNode Fields()
    {
        var filled = new TextField { Limit = 20, Tools = [new ClearInputButton()] };
        // Text is set by a call, not an initializer, hence the locals; these 14 characters stay
        // within the limit of 20.
        filled.SetTextWithoutNotify("Lighthouse Bay");
        var secret = new TextField { IsPassword = true, Tools = [new TogglePasswordInputButton()] };
        secret.SetTextWithoutNotify("seagull");
        var foreign = new TextField();
        // Mixes scripts, right-to-left Arabic and an emoji that takes two chars in a C# string.
        foreign.SetTextWithoutNotify("Łódź Маяк 灯台 灯塔 등대 منارة ⚓ 😀");
        return new Column
        {
            Spacing = 30, Width = 700,
            Children =
            [
                new TextField { Hint = "What shall the island be called?", Tools = [new ClearInputButton()] },
                filled,
                secret,
                foreign,
                new TextField { Hint = "A message in a bottle", AllowsLines = true, Height = 200 },
            ],
        };
    }
}
