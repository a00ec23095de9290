/** App-wide event with the id of a rule that the editor has deleted; its answer to the list is only ever a saved rule. */
export const RULE_DELETED = 'zone-rule-deleted'
