/** Joins class names and leaves out what is absent: `classes('p-4', isOpen && 'shadow')`. */
export const classes = (...names: (string | false | null | undefined)[]) => names.filter(Boolean).join(' ');
