using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Keeps one of its sprite toggles on, and notifies its observers with the id of the one that was chosen.</summary>
public class ToggleButtonGroup : Subject, IObserver
{
    internal List<UIToggleButton?> ToggleButtons = [];

    public int Priority { get; set; }

    protected override void Start()
    {
        base.Start();
        RegisterToggleBtnList();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ToggleButtons.Clear();
    }

    public void RegisterToggleBtnList() => ToggleButtons.ForEach(toggle => toggle.OrNull()?.RegisterObserver(this));

    public virtual void OnNotify(ISubject subject, object? args)
    {
        if (subject is UIToggleButton toggle && args is ButtonComponentState.ButtonFire)
        {
            SetActiveButton(toggle.UIButtonID);
            NotifyObservers(toggle.UIButtonID);
        }
    }

    public virtual void SetActiveButton(int btnId) =>
        ToggleButtons.ForEach(toggle => toggle.OrNull()?.SetButtonOn(toggle!.UIButtonID == btnId));
}
