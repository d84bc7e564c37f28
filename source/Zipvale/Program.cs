using Zipvale.Content;
using Zipvale.Engine;

return Host.Run(args, typeof(GameStart).Assembly, GameStart.Plan);
