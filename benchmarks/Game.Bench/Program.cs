using Kestrel.Tidewood.Game.Bench;

// ./bench Game
DesignLoading.Run();
Answers.Run();
Dialogs.Run();
LongChat.Run();
HourOfPlay.Run();
