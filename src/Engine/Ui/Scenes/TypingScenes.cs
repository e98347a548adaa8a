using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

static class TypingScenes
{
    public static UiNode Fields()
    {
        var filled = new TextField { Limit = 20, Tools = [new ClearInputButton()] };
        filled.SetTextWithoutNotify("Lighthouse Bay");
        var secret = new TextField { IsPassword = true, Tools = [new TogglePasswordInputButton()] };
        secret.SetTextWithoutNotify("seagull");
        return new Column
        {
            Spacing = 30, Width = 700,
            Children =
            [
                new TextField { Hint = "What shall the island be called?", Tools = [new ClearInputButton()] },
                filled,
                secret,
                new TextField { Hint = "A message in a bottle", AllowsLines = true, Height = 200 },
            ],
        };
    }
}
