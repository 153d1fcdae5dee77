export { BucketRoleIcon, RoleSwatch } from './BucketRoleIcon';
export { CardToken, ComboPipsChip, withCardTokens } from './CardTokens';
export { ClaimLine, ClaimText, SupportingLinesList } from './ClaimLine';
export { MoreHandTypesToggle, ReadPanel } from './ReadPanel';
export { CHIP_ICONS, READ_ICONS, READ_WORD_ICONS } from './readIcons';
export { useEvidenceTooltip } from './useEvidenceTooltip';
