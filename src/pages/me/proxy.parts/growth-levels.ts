export interface GrowthLevel {
  name: string
  cardColor: string
  /** of the text on the card */
  ink: string
  lineColor: string
  titleColor: string
  /** where the page's background begins */
  gradient: string
  emblem: string
}

/** The four steps of the rebate scheme; they have nothing to do with the seven VIP levels. */
export const swipers: GrowthLevel[] = [
  {
    name: '普通会员',
    cardColor: '#2D2D2D',
    ink: '#f0f0f0',
    lineColor: '#b1b1b1',
    titleColor: '#4c4c4c',
    gradient: '#6a6a6a',
    emblem: 'i-ph-plant-fill',
  },
  {
    name: 'VIP',
    cardColor: '#7C6147',
    ink: '#fff1de',
    lineColor: '#d19e70',
    titleColor: '#BC7A3D',
    gradient: '#463c30',
    emblem: 'i-ph-crown-simple-fill',
  },
  {
    name: '银牌VIP',
    cardColor: '#38373C',
    ink: '#ece9f8',
    lineColor: '#736b8c',
    titleColor: '#4c4c4c',
    gradient: '#424347',
    emblem: 'i-ph-medal-fill',
  },
  {
    name: '金牌VIP',
    cardColor: '#BDA666',
    ink: '#33280b',
    lineColor: '#FDDC83',
    titleColor: '#FDDC83',
    gradient: '#43381a',
    emblem: 'i-ph-crown-fill',
  },
]

export const metalOf = ({ cardColor }: GrowthLevel): string => `linear-gradient(135deg, #ffffff38, transparent 70%), ${cardColor}`
