/**
 * Has no width and keeps a citation with the word before it, so that no line begins with one. Unicode has a
 * younger character for this, which Word draws as a box.
 */
export const JOINER = '\ufeff'
