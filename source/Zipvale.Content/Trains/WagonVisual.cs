using Zipvale.Game;

namespace Zipvale.Content.Trains;

/// <summary>A wagon, in the colours of its engine. Its stunts are those of the engine.</summary>
internal sealed class WagonVisual(GameEnums.eTrainIDs train, string name)
    : VehicleVisual(train, name, "Models/Wagons/");
