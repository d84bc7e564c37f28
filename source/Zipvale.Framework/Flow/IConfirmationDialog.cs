namespace Zipvale.Framework;

/// <summary>Asks whether to leave the game.</summary>
public interface IConfirmationDialog
{
    void Show();
}
