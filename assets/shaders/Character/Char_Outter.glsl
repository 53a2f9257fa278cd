//! like Character/Char
//! pass Character/Outline
