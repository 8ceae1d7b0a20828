namespace Norvi.app.assetmanagement;

/// <summary>Is told how far something has come, from 0 to 1.</summary>
public delegate void ProgressHandler(float assetProgress);
