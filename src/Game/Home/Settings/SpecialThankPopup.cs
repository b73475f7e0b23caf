namespace Starlume;

/// <summary>The credits; all of them stand in its template.</summary>
public sealed class SpecialThankPopup : StateView;
