/*
 * Opens a native Windows dialog for files or for a folder through a PowerShell script. The request
 * becomes a few plain values, which the script reads from `$wanted`. For a folder the script
 * compiles a small C# class that calls the system's dialog over COM, and takes the older .NET
 * dialog if that throws; for files it shows the .NET dialog with multiple selection. The chosen
 * paths come back on standard output as UTF-8, and a cancelled dialog writes nothing there.
 */
import type { FileDialog, PickRequest } from './fileDialogs';
import { powerShell } from './powerShell';

export function windowsDialog({ title, isFolder, startFolder, filters = [] }: PickRequest): FileDialog {
  // The file dialog wants one string in which names and patterns alternate between bars. A filter
  // named `Hands` with the extensions `txt` and `xml` becomes `Hands|*.txt;*.xml`, and a second
  // filter follows after another bar. Extensions come without their dot, and a name must hold no
  // bar, or the pairs shift. Without filters the string is empty.
  const filter = filters
    .map(({ name, extensions }) => `${name}|${extensions.map(end => `*.${end}`).join(';')}`)
    .join('|');
  // The separator below must stay the character with which the script joins the paths,
  // `[char]0x1f`. Windows allows no control characters in file names, so paths with spaces, commas
  // or semicolons still split correctly.
  return {
    ...powerShell(SCRIPT, { title, isFolder, startFolder, filter }),
    betweenPaths: '\x1f',
    // Cancelling is no failure: `$paths` stays unset, the script runs to its end, and the empty
    // output tells of it.
    hasFailed: code => code !== 0,
  };
}

/**
 * The newer dialog for folders, which also shows hidden ones: some rooms write into `AppData`. .NET has no words for it, so
 * each method stands here at its place in the system's own table.
 */
const FOLDER_DIALOG = `
using System;
using System.Runtime.InteropServices;

public static class FolderDialog {
  const uint PickFolders = 0x20, OnlyInFileSystem = 0x40, ShowHidden = 0x10000000;
  const int Cancelled = unchecked((int)0x800704C7);
  const uint PathInFileSystem = 0x80058000;

  public static string Choose(IntPtr owner, string title) {
    var dialog = (IFileDialog)new FileOpenDialog();
    uint options;
    dialog.GetOptions(out options);
    dialog.SetOptions(options | PickFolders | OnlyInFileSystem | ShowHidden);
    dialog.SetTitle(title);
    int result = dialog.Show(owner);
    if (result == Cancelled) return "";
    Marshal.ThrowExceptionForHR(result);
    IShellItem folder;
    dialog.GetResult(out folder);
    string path;
    folder.GetDisplayName(PathInFileSystem, out path);
    return path;
  }

  [ComImport, Guid("DC1C5A9C-E88A-4DDE-A5A1-60F82A20AEF7")]
  class FileOpenDialog {}

  [ComImport, Guid("42F85136-DB7E-439C-85F1-E4075D135FC8"), InterfaceType(ComInterfaceType.InterfaceIsIUnknown)]
  interface IFileDialog {
    [PreserveSig] int Show(IntPtr owner);
    void SetFileTypes();
    void SetFileTypeIndex();
    void GetFileTypeIndex();
    void Advise();
    void Unadvise();
    void SetOptions(uint options);
    void GetOptions(out uint options);
    void SetDefaultFolder();
    void SetFolder();
    void GetFolder();
    void GetCurrentSelection();
    void SetFileName();
    void GetFileName();
    void SetTitle([MarshalAs(UnmanagedType.LPWStr)] string title);
    void SetOkButtonLabel();
    void SetFileNameLabel();
    void GetResult(out IShellItem item);
  }

  [ComImport, Guid("43826D1E-E718-42EE-BC55-A1E261C37BFE"), InterfaceType(ComInterfaceType.InterfaceIsIUnknown)]
  interface IShellItem {
    void BindToHandler();
    void GetParent();
    void GetDisplayName(uint kind, [MarshalAs(UnmanagedType.LPWStr)] out string name);
  }
}
`;

// The owner keeps the dialog before our window. The console would spoil letters that its code page lacks, so it gets bytes.
const SCRIPT = `
Add-Type -AssemblyName System.Windows.Forms
$owner = New-Object System.Windows.Forms.Form -Property @{ TopMost = $true }
if ($wanted.isFolder) {
  try {
    Add-Type -TypeDefinition @'
${FOLDER_DIALOG}
'@
    $paths = [FolderDialog]::Choose($owner.Handle, $wanted.title)
  } catch {
    # Some computers let nothing be compiled. There the older dialog serves, without hidden folders.
    $dialog = New-Object System.Windows.Forms.FolderBrowserDialog
    $dialog.Description = $wanted.title
    $dialog.SelectedPath = $wanted.startFolder
    if ($dialog.ShowDialog($owner) -eq 'OK') { $paths = $dialog.SelectedPath }
  }
} else {
  $dialog = New-Object System.Windows.Forms.OpenFileDialog
  $dialog.Title = $wanted.title
  $dialog.Filter = $wanted.filter
  $dialog.Multiselect = $true
  if ($dialog.ShowDialog($owner) -eq 'OK') { $paths = $dialog.FileNames }
}
if ($paths) {
  $bytes = [System.Text.Encoding]::UTF8.GetBytes($paths -join [char]0x1f)
  [System.Console]::OpenStandardOutput().Write($bytes, 0, $bytes.Length)
}
`;
