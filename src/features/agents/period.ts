/*
 * Builds a reactive period from the first of this month, open-ended.
 */
import { reactive } from 'vue'
import { formatDate } from '@/services/format/time'
import type { Period } from '@/types/agents/agent.api'

export const thisMonth = () => reactive<Period>({ start: formatDate(new Date(), 'yyyy-MM-01'), end: null })
