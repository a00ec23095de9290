import { defineStore } from 'pinia'
import type { User, ZoneInfo } from '@/types/account/user'
import { hasMarker } from './markers'

/** The record of nobody signed in. */
export const defaultUser = (): User => ({
  id: 0,
  name: '未登录',
  icon: null,
  money: 0,
  score: 0,
  phone: '',
  address: '',
  is_signed: false,
  message: { total: 0, system: 0, social: 0 },
  shopcart_count: 0,
  favorite_count: 0,
  istest: false,
  code: '',
  qxchat: { count: 0 },
  lockwhid: null,
  area: null,
  merchant: null,
  qrcode: '',
  whids: [],
  flag: '',
  realname: {},
  zoneinfo: null,
  supplier: null,
  vipflag: 0,
})

/** Which videos were watched today: the day's midnight, and a key per video file. */
export type VideoMarks = { time?: number } & Record<string, true | number | undefined>

const listeners = new Set<(user: User) => void>()

/** Tells of every record that is committed, for as long as the app runs. */
export const onUserSet = (listener: (user: User) => void): void => void listeners.add(listener)

export const useUserStore = defineStore('user', {
  state: () => ({
    user: defaultUser(),
    city: '昆明',
    videoWatched: null as VideoMarks | '' | null,
  }),
  getters: {
    isBigSup: ({ user }): boolean => hasMarker(user.supplier?.flag, '[bigsup]'),
    isDMSup: ({ user }): boolean => hasMarker(user.supplier?.flag, '[dmsup]'),
  },
  actions: {
    /**
     * Merges a record into the user's, field by field; nothing signs the user out. What belongs to another user
     * never stays: only the zone, which is the device's, is kept.
     */
    SET_USER(record?: Partial<User> | null) {
      const nobody = { ...defaultUser(), zoneinfo: this.user.zoneinfo }
      const next = record ?? nobody
      const sameUser = next.id === undefined || next.id === this.user.id
      this.user = { ...(sameUser ? this.user : nobody), ...next } as User
      for (const listener of listeners) listener(this.user)
    },
    SET_ZONEINFO(zone: ZoneInfo | null) {
      this.user.zoneinfo = zone
    },
    SET_VIDEOWATCHED(marks: VideoMarks | '') {
      this.videoWatched = marks
    },
    SET_SUPPLIER_PRODUCT_BIND({ pid, bind }: { pid?: number | string; bind: boolean }) {
      const { supplier } = this.user
      if (!supplier) return
      const id = parseInt(String(pid), 10) || 0
      const others = (supplier.bindsrcs ?? []).filter((bound) => bound !== id)
      supplier.bindsrcs = bind ? [...others, id] : others
    },
    SET_CITY(name: string) {
      this.city = name
    },
    SET_MESSAGECOUNT(count: number) {
      this.user.message_count = Math.max(0, (this.user.message_count ?? 0) - count)
    },
    SUB_MESSAGECOUNT() {
      this.SET_MESSAGECOUNT(1)
    },
    SUB_FAVORITE_COUNT() {
      const { social } = this.user
      if (social) social.favorite = Math.max(0, (social.favorite ?? 0) - 1)
    },
    ADD_FAVORITE_COUNT() {
      const { social } = this.user
      if (social) social.favorite = (social.favorite ?? 0) + 1
    },
  },
})
