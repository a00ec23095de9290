/*
 * Holds the form data of a certification and decides which step is shown and which may be edited.
 * `take` receives the server's record, brings its states into numbers, fills the forms through
 * `useEdits` and works out a stage. Only a changed stage moves the screen, so a reload does not
 * pull the user away from a step. The edit rights are computed from the record's states and the
 * step being worked on.
 */
import { computed, reactive, ref } from 'vue'
import { useEdits } from '@/services/loaders'
import { CERTIFIED, FAILED, FIRST_REJECTED, type Certification, type Particulars, type Proofs } from '@/types/account/certification.api'

const STEP_ONE = ['name', 'phone', 'idcard', 'areanames', 'address', 'worktype_id'] as const
export const PICTURES = ['storeimages', 'suimages', 'licenceimages', 'idcardimgf', 'idcardimgb'] as const
const STEP_TWO = [...PICTURES, 'storename', 'socialcredit'] as const

/** The forms of a certification, which of its three steps is on the screen, and what may still be changed. */
export function useSteps() {
  const curStep = ref(1)
  /** the step being worked on, from 0; 2 when both are handed in */
  const identifyStep = ref(0)
  const id = ref(0)
  const detail = ref<Certification>({})
  const formOne = ref<Particulars>({ addaddress: true })
  const formTwo = ref<Proofs>({})
  const idcardForm = ref<Proofs>({})
  const edits = { one: useEdits(() => formOne.value), two: useEdits(() => formTwo.value) }
  /** how far the record has come; until that changes, the step on the screen is the user's choice */
  let stage: number | undefined

  // Without a record this is 0, the same as for one awaiting review; `isOpen` therefore looks at
  // the id as well.
  const status = computed(() => (detail.value.id && detail.value.status) || 0)
  const isStepOne = computed(() => STEP_ONE.every((key) => formOne.value[key]))
  const isStepTwo = computed(() => STEP_TWO.every((key) => formTwo.value[key]))
  const isOpen = computed(() => !id.value || status.value === FAILED || (status.value === 0 && detail.value.initstatus === 0))
  // Beyond the open states, step one can be changed after a rejected first review, or while the
  // user is on step two and has not filled it.
  const isEditOne = computed(
    () =>
      isOpen.value ||
      (status.value === 0 && (detail.value.initstatus === FIRST_REJECTED || (identifyStep.value === 1 && !isStepTwo.value))),
  )
  const isEditTwo = computed(() => isOpen.value || identifyStep.value === 1)
  const lacksIdcard = computed(() => status.value === CERTIFIED && !(detail.value.idcardimgf && detail.value.idcardimgb))
  const isIdcard = computed(() => !!idcardForm.value.idcardimgf && !!idcardForm.value.idcardimgb)

  // Both counters move together: step 2 on the screen is 1 here, and 3 means 2.
  function goTo(step: number): void {
    curStep.value = step
    identifyStep.value = step - 1
  }

  function take(sent: Certification): void {
    // the states may come as texts
    const stateOf = (value: unknown) => (typeof value === 'string' && value ? Number(value) : value) as number | undefined
    // The comparisons are strict, so '10' has to become 10. An empty text stays as it is, since
    // Number('') would be 0 and pass for a record awaiting review.
    const record = { ...sent, id: stateOf(sent.id), status: stateOf(sent.status), initstatus: stateOf(sent.initstatus) }
    detail.value = record
    // No record yet: only the default line of work is filled in, and the step stays.
    if (!record.id) return edits.one.take({ worktype_id: record.defaultwork })
    id.value = record.id
    const known = { ...record, worktype_id: record.worktype?.id, areanames: record.area?.name || record.areanames }
    const isCertified = status.value === CERTIFIED
    // nothing can be handed in any more
    if (isCertified) Object.values(edits).forEach((each) => each.settle())
    // Step one passes on only what the record has; step two passes on every key, empty ones
    // included.
    edits.one.take(Object.fromEntries(STEP_ONE.filter((key) => known[key]).map((key) => [key, known[key]])))
    edits.two.take(Object.fromEntries(STEP_TWO.map((key) => [key, record[key]])))

    // Judged by the record, not by the forms, so typing that was not handed in does not count.
    const lacks = { one: STEP_ONE.some((key) => !known[key]), two: STEP_TWO.some((key) => !record[key]) }
    const before = stage
    // Certified is a stage of its own, above 3, so that passing the review counts as a change. For
    // a record lacking both steps, the second is tested first and wins.
    if (isCertified) stage = CERTIFIED
    else if (status.value === FAILED || (status.value === 0 && !lacks.one && !lacks.two)) stage = 3
    else if (lacks.two) stage = 2
    else if (lacks.one) stage = 1
    // Step 3 is the last on the screen, so the stage 10 of a certified record is cut to 3.
    if (stage && stage !== before) goTo(Math.min(stage, 3))
  }

  return reactive({
    curStep,
    id,
    detail,
    formOne,
    formTwo,
    idcardForm,
    take,
    edits,
    goTo,
    isStepOne,
    isStepTwo,
    isEditOne,
    isEditTwo,
    lacksIdcard,
    isIdcard,
  })
}
