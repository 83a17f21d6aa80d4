import type { Editor } from '@tiptap/core'

type PlainCommands = Record<string, ((...options: unknown[]) => boolean) | undefined>

/** Only some editors have the commands named here: those of pictures and of the continuation by AI. */
export const hasCommand = (editor: Editor, name: string): boolean => name in editor.commands

/** Does nothing where the command is missing. */
export function runCommand(editor: Editor, name: string, ...options: unknown[]): void {
  ;(editor.commands as unknown as PlainCommands)[name]?.(...options)
}
